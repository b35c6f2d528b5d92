/*
 * Maps the name of each people selector to a path, the restrictions stated for it and a function
 * that fetches its form. The handles are imported as types and vanish on compiling, while the
 * permission and toggle constants are real values, needed as soon as the table is built. A form's
 * module is requested only when its load is called: a dynamic import gives the module, and the
 * form's class is picked from it by name.
 */
import { CheckinRights } from '#domain/checkin/checkin-rules.ts';
import { PointsRights } from '#domain/points/points-rights.ts';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { PeopleSelectorRegistry } from '#app/shared/people-selector/provide-people-selector.ts';
import type { StandaloneSelector } from '#app/shared/people-selector/standalone-selector.ts';
import type { ArchiveSelector } from './admin/people/archive/archive-selector.ts';
import type { UserListSelector } from './admin/user-lists/user-list-selector.ts';
import type { ChallengeSelector } from './community/challenges/challenge-selector.ts';
import type {
  EventCheckInSelector,
  EventInviteSelector,
  TicketsSelector,
} from './community/events/manage/event-selectors.ts';
import type { GroupSelector } from './community/groups/members/group-selector.ts';
import type { BehaviorSelector } from './school/behaviors/assign/behavior-selector.ts';
import type {
  AutomationResetSelector,
  AutomationSelector,
} from './school/behaviors/automations/reset/automation-selector.ts';
import type { CheckinSelector } from './school/checkin/checkin-selector.ts';
import type { FlexActivitySelector } from './school/flex-time/flex-activity-selector.ts';
import type { HallPassSelector } from './school/hall-pass/assign/hall-pass-selector.ts';
import type { PointsRewardSelector, PointsSelector } from './school/points/points-selectors.ts';
import type { ListMembershipSelector } from './shared/membership-list/list-membership-selector.ts';

/** Only types are imported, so that the first page doesn't load the features. */
type Handles =
  | typeof ArchiveSelector
  | typeof AutomationResetSelector
  | typeof AutomationSelector
  | typeof BehaviorSelector
  | typeof ChallengeSelector
  | typeof CheckinSelector
  | typeof EventCheckInSelector
  | typeof EventInviteSelector
  | typeof FlexActivitySelector
  | typeof GroupSelector
  | typeof HallPassSelector
  | typeof ListMembershipSelector
  | typeof PointsRewardSelector
  | typeof PointsSelector
  | typeof StandaloneSelector
  | typeof TicketsSelector
  | typeof UserListSelector;

/**
 * Event Check In, Event Invite and Tickets share this module. A loaded module is kept by the
 * module system, so whichever of them is opened first fetches the code for all three.
 */
const eventForms = () => import('./community/events/manage/event-selector-forms.ts');

/**
 * Serves Automation and Automation Reset. It has to stay a function, since a bare import() here
 * would start the download as soon as this file is evaluated.
 */
const automationForms = () =>
  import('./school/behaviors/automations/reset/automation-selector-form.ts');

/**
 * Automations, behaviors and points refer to this one object, so changing it in place would change
 * the restrictions of all five entries.
 */
const WITH_BEHAVIORS = { only: [ModuleToggleKey.TRACKING_ENABLED] };
/**
 * Used by challenges, groups and the three event selectors. For the event ones it is the only
 * restriction stated here.
 */
const WITH_COMMUNITY = { only: [ModuleToggleKey.COMMUNITY_ENABLED] };

/** The forms of the people selector, by the names of their handles. */
export const PeopleSelectorFormRegistry: PeopleSelectorRegistry<Handles> = {
  Archive: {
    path: 'archive',
    accessRestrictions: { permissions: { atLeastOne: [Permission.SORLA_PEOPLE_MANAGE] } },
    // The await gives the module object, and the class is then read from it by its export name, so
    // the parentheses around the await are needed.
    load: async () =>
      (await import('./admin/people/archive/archive-selector-form.ts')).ArchiveSelectorForm,
  },
  Automation: {
    path: 'automation',
    accessRestrictions: {
      featureFlag: WITH_BEHAVIORS,
      permissions: { only: [Permission.PBIS_TYPE_MANAGE] },
    },
    // Picks its class from the shared module. Once this has run, Automation Reset finds the code
    // already loaded.
    load: async () => (await automationForms()).AutomationSelectorForm,
  },
  'Automation Reset': {
    path: 'automation-reset',
    accessRestrictions: {
      featureFlag: WITH_BEHAVIORS,
      permissions: { only: [Permission.PBIS_TYPE_MANAGE] },
    },
    load: async () => (await automationForms()).AutomationResetSelectorForm,
  },
  Behavior: {
    path: 'behavior',
    accessRestrictions: {
      featureFlag: WITH_BEHAVIORS,
      permissions: { atLeastOne: [Permission.PBIS_CREATE, Permission.CONSEQUENCE_CREATE] },
    },
    load: async () =>
      (await import('./school/behaviors/assign/behavior-selector-form.ts')).BehaviorSelectorForm,
  },
  Challenge: {
    path: 'challenge',
    accessRestrictions: {
      featureFlag: WITH_COMMUNITY,
      permissions: {
        atLeastOne: [
          Permission.CONTENT_CHALLENGE_CREATE,
          Permission.GROUP_CONTENT_CHALLENGE_CREATE,
          Permission.CONTENT_CHALLENGE_MANAGE,
        ],
      },
    },
    load: async () =>
      (await import('./community/challenges/challenge-selector-form.ts')).ChallengeSelectorForm,
  },
  'Check In': {
    path: 'check-in',
    accessRestrictions: {
      featureFlag: { only: [ModuleToggleKey.CHECKIN_ENABLED] },
      permissions: { atLeastOne: CheckinRights.CHECK_PEOPLE_IN },
    },
    // The permissions above are the very list that CheckinRights holds, so a change there reaches
    // this entry without an edit here.
    load: async () =>
      (await import('./school/checkin/checkin-selector-form.ts')).CheckinSelectorForm,
  },
  'FlexTime Activity': {
    path: 'flex-activity',
    accessRestrictions: {
      featureFlag: { only: [ModuleToggleKey.FLEX_TIME_ENABLED] },
      permissions: { atLeastOne: [...CheckinRights.CHECK_PEOPLE_IN, Permission.FLEX_TIME_MANAGE] },
    },
    // The permissions above spread the check-in list into a new array and append FLEX_TIME_MANAGE.
    // Pushing onto the shared list instead would widen Check In as well.
    load: async () =>
      (await import('./school/flex-time/selector/flex-activity-selector-form.ts'))
        .FlexActivitySelectorForm,
  },
  // The permission depends on the event.
  'Event Check In': {
    path: 'event-check-in',
    accessRestrictions: { featureFlag: WITH_COMMUNITY },
    load: async () => (await eventForms()).EventCheckInSelectorForm,
  },
  'Event Invite': {
    path: 'event-invite',
    accessRestrictions: { featureFlag: WITH_COMMUNITY },
    load: async () => (await eventForms()).EventInviteSelectorForm,
  },
  Tickets: {
    path: 'tickets',
    accessRestrictions: { featureFlag: WITH_COMMUNITY },
    load: async () => (await eventForms()).TicketsSelectorForm,
  },
  Group: {
    path: 'group',
    // The permission depends on the group.
    accessRestrictions: {
      featureFlag: WITH_COMMUNITY,
      permissions: { only: [Permission.CONTENT_GROUP_ENABLED] },
    },
    load: async () =>
      (await import('./community/groups/members/group-selector-form.ts')).GroupSelectorForm,
  },
  'Hall Pass': {
    path: 'hall-pass',
    accessRestrictions: {
      featureFlag: { only: [ModuleToggleKey.HALLPASS_ENABLED] },
      permissions: { only: [Permission.HALL_PASS_CREATE, Permission.HALL_PASS_MANAGE] },
    },
    load: async () =>
      (await import('./school/hall-pass/assign/hall-pass-selector-form.ts')).HallPassSelectorForm,
  },
  'List Membership': {
    path: 'list-membership',
    // The permission depends on the list. For example, the author of an event can change its
    // managers.
    accessRestrictions: {},
    // This is the only entry that states neither a toggle nor a permission.
    load: async () =>
      (await import('./shared/membership-list/list-membership-selector-form.ts'))
        .ListMembershipSelectorForm,
  },
  Points: {
    path: 'points',
    accessRestrictions: {
      featureFlag: WITH_BEHAVIORS,
      permissions: { atLeastOne: PointsRights.ALLOCATE },
    },
    // Points names ALLOCATE and Points Reward names REWARDS, so the two can be open to different
    // people although they share a toggle.
    load: async () =>
      (await import('./school/points/manage/points-selector-form.ts')).PointsSelectorForm,
  },
  'Points Reward': {
    path: 'points-reward',
    accessRestrictions: {
      featureFlag: WITH_BEHAVIORS,
      permissions: { atLeastOne: PointsRights.REWARDS },
    },
    load: async () =>
      (await import('./school/points/redeem/points-reward-selector-form.ts'))
        .PointsRewardSelectorForm,
  },
  'User List': {
    path: 'user-list',
    accessRestrictions: { permissions: { atLeastOne: [Permission.USER_LIST_VIEW] } },
    // No toggle is named above, so the entry rests on a permission alone, as Archive and
    // Standalone do.
    load: async () =>
      (await import('./admin/user-lists/user-list-selector-form.ts')).UserListSelectorForm,
  },
  Standalone: {
    path: 'standalone',
    accessRestrictions: {
      permissions: { atLeastOne: [Permission.SORLA_PEOPLE_MANAGE, Permission.USER_LIST_VIEW] },
    },
    // The permissions above are those of Archive and User List put together, so a change to either
    // of them may concern this entry too.
    load: async () =>
      (await import('./shared/people-selector/standalone-selector-form.ts')).StandaloneSelectorForm,
  },
};
