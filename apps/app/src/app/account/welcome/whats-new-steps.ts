/*
 * Chooses the tour steps that introduce behavior tracking, depending on the user's role. The steps
 * are constant texts with an icon. A table maps a role to its list, and the exported function
 * looks the role up there. Without behaviors, without a role or for a role that the table lacks,
 * the result is an empty list, so a caller can iterate over it without a check.
 */
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import type { TourFacts } from './first-use-screens.ts';
import type { TourStep } from './welcome-steps.ts';

const tracking: TourStep = {
  title: 'PBIS TRACKING',
  texts: [
    'PBIS Tracking is finally here! You can now send a Praise or Guidance to students, create your own custom Behaviors you want to track and view the reports!',
  ],
  icon: 'sl-behavior-menu',
};
const trackBehavior: TourStep = {
  title: 'TRACK A BEHAVIOR',
  texts: [
    'Send a Praise or Guidance to a Student through our easy-to-use system. Get started through the Teacher Tools App.',
  ],
  icon: 'sl-praise',
};
const createBehaviors: TourStep = {
  title: 'CREATE NEW BEHAVIORS',
  texts: [
    'You can create a new Behavior in the PBIS tracking dashboard or use our pre-populated ones.',
  ],
  icon: 'sl-edit',
};
const viewData: TourStep = {
  title: 'VIEW THE DATA',
  texts: [
    'You can review the Behavior data in the summary tab. Check out the top staff giving out Behaviors, top students and more!',
  ],
  icon: 'sl-bar-chart',
};
const receive: TourStep = {
  title: 'RECEIVE A PRAISE OR GUIDANCE',
  texts: [
    "Your school can now send you a digital Praise or Guidance. You'll receive a notification in the app.",
  ],
  icon: 'sl-bell',
};

const forOffice = [tracking, trackBehavior, createBehaviors, viewData];
/**
 * Partial lets a role be missing, and such a role gets no steps. The three office roles share one
 * array, so a change to it reaches them together.
 */
const STEPS: Readonly<Partial<Record<SorlaRoleType, readonly TourStep[]>>> = {
  SUPERADMIN: forOffice,
  OWNER: forOffice,
  MANAGER: forOffice,
  TEACHER: [trackBehavior],
  STAFF: [trackBehavior],
  STUDENT_LEADER: [receive],
  STUDENT: [receive],
};

/** Introduces behaviors to the staff who use them. */
export const whatsNewSteps = ({ role, hasBehaviors }: TourFacts): readonly TourStep[] =>
  (hasBehaviors && role ? STEPS[role] : undefined) ?? [];
