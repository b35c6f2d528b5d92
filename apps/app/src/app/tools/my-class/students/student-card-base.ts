import { Directive, booleanAttribute, input, output } from '@angular/core';
import type { HallPassDashboardItem } from '#app/school/hall-pass';
import type { FlexTimePeriod, Registration } from '#generated/flex_time';
import { type MyClassStudent, NO_HISTORY } from '../state/my-class-types.ts';

export interface HallPassChange {
  readonly action: 'end' | 'approve' | 'deny';
  readonly hallPass: HallPassDashboardItem;
  /** The buttons on the card act at once; those in the pill's menu ask first. */
  readonly opts?: { readonly skipConfirmation: boolean };
}

export interface FlexRegistrationChange {
  readonly action: 1 | 2;
  readonly students: readonly MyClassStudent[];
}

/** What a card and a row of the list show of a student. The page carries out what they ask for. */
@Directive()
export abstract class StudentCardBase {
  readonly student = input.required<MyClassStudent>();
  readonly selected = input(false, { transform: booleanAttribute });
  /** While the random pick passes the student. */
  readonly showPulse = input(false, { transform: booleanAttribute });
  readonly hidePicture = input(false, { transform: booleanAttribute });
  readonly firstNameFirst = input(false, { transform: booleanAttribute });
  readonly canViewProfile = input(false, { transform: booleanAttribute });
  /** The most urgent one, also if it has recently ended. */
  readonly hallPass = input<HallPassDashboardItem>();
  readonly history = input(NO_HISTORY);
  readonly upcomingPeriod = input<FlexTimePeriod>();
  readonly upcomingFlexActivity = input<Registration>();
  readonly showFlexTime = input(false, { transform: booleanAttribute });
  readonly showCheckIn = input(false, { transform: booleanAttribute });
  readonly showBehaviors = input(false, { transform: booleanAttribute });

  readonly toggleSelected = output<boolean>();
  readonly hallPassChange = output<HallPassChange>();
  readonly flexRegistration = output<FlexRegistrationChange>();
}
