import type { Type } from '@angular/core';
import type { Landing2Service } from '../landing2-service.ts';

/** One step of a flow. */
export interface OnboardingStep {
  readonly component: Type<unknown>;
  /** Whether all is there that the following steps build on. */
  readonly isDone?: (landing: Landing2Service) => boolean;
  /** Whether the person can do without it. */
  readonly onShouldSkipStep?: (landing: Landing2Service) => boolean;
}

/** The steps that the person has to take. */
export const stepsFor = (steps: readonly OnboardingStep[], landing: Landing2Service) =>
  steps.filter(({ onShouldSkipStep }) => !onShouldSkipStep?.(landing));
