import type { Type } from '@angular/core';
import { FtueKey } from '#domain/ftue/ftue-key.ts';
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { type TourStep, welcomeSteps } from './welcome-steps.ts';
import { whatsNewSteps } from './whats-new-steps.ts';

/** The facts about the person and their Sorla on which the steps depend. */
export interface TourFacts {
  readonly role: SorlaRoleType | undefined;
  readonly sorlaName: string;
  readonly enableGroups: boolean;
  readonly hasBehaviors: boolean;
  /** True if they use a district's Sorla and haven't chosen a school yet. */
  readonly needsSchool: boolean;
}

interface Tour {
  /** The key under which the backend remembers that the person has seen the screen. */
  readonly key: FtueKey;
  /** The heading above each step. */
  readonly heading?: string;
  /** Returns no steps if the screen doesn't concern the person. */
  readonly steps: (facts: TourFacts) => readonly TourStep[];
}

interface Question {
  readonly key: FtueKey;
  readonly concerns: (facts: TourFacts) => boolean;
  readonly loadDialog: () => Promise<Type<unknown>>;
}

export type FirstUseScreen = Tour | Question;

export const isForUser = (screen: FirstUseScreen, facts: TourFacts): boolean =>
  'steps' in screen ? screen.steps(facts).length > 0 : screen.concerns(facts);

/** The screens that greet people after signing in, in their order. */
export const FIRST_USE_SCREENS: readonly FirstUseScreen[] = [
  { key: FtueKey.WELCOME_FTUE, steps: welcomeSteps },
  {
    key: FtueKey.DISTRICT_FTUE,
    concerns: ({ needsSchool }) => needsSchool,
    loadDialog: async () =>
      (await import('./welcome-district-school-select-component.ts'))
        .WelcomeDistrictSchoolSelectComponent,
  },
  { key: FtueKey.WHATS_NEW, heading: "What's New", steps: whatsNewSteps },
];
