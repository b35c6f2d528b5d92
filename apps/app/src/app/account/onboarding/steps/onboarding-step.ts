import type { Type } from '@angular/core';
import type { Landing2Service } from '../landing2-service.ts';

/** One step of a flow. */
export interface OnboardingStep {
  readonly component: Type<unknown>;
  /** Whether the data exists that the following steps need. */
  readonly isDone?: (landing: Landing2Service) => boolean;
  /** Whether the person can skip the step. */
  readonly onShouldSkipStep?: (landing: Landing2Service) => boolean;
}

/** The steps that the person has to take. */
export const stepsFor = (steps: readonly OnboardingStep[], landing: Landing2Service) =>
  steps.filter(({ onShouldSkipStep }) => !onShouldSkipStep?.(landing));
