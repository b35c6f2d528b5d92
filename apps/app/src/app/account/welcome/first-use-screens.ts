import { FtueKey } from '#domain/ftue';
import type { SorlaRoleType } from '#domain/role';
import { type TourStep, welcomeSteps } from './welcome-steps.ts';
import { whatsNewSteps } from './whats-new-steps.ts';

/** Whom a screen greets, and where. */
export interface TourFacts {
  readonly role: SorlaRoleType | undefined;
  readonly sorlaName: string;
  readonly enableGroups: boolean;
}

export interface FirstUseScreen {
  /** Under it the backend remembers that somebody has seen the screen. */
  readonly key: FtueKey;
  /** Said above each step. */
  readonly heading?: string;
  /** None for those whom it doesn't concern. */
  readonly steps: (facts: TourFacts) => readonly TourStep[];
}

/** The screens that greet people after signing in, in their order. */
export const FIRST_USE_SCREENS: readonly FirstUseScreen[] = [
  { key: FtueKey.WELCOME_FTUE, steps: welcomeSteps },
  { key: FtueKey.WHATS_NEW, heading: "What's New", steps: whatsNewSteps },
];
