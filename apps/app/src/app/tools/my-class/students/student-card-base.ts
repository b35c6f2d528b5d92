import { Directive, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { Router } from '@angular/router';
import type { HallPassDashboardItem } from '#app/school/hall-pass/pass-status.ts';
import { HallPassStatus } from '#domain/hall-pass/hall-pass-status.ts';
import { viewIdCommands } from '#domain/student-id/view-id-route.ts';
import type { FlexTimeActivityInstance, FlexTimePeriod } from '#generated/flex_time';
import { MyClassMessages } from '../my-class-messages.ts';
import { MyClassFlexAction, type MyClassStudent, NO_HISTORY } from '../state/my-class-types.ts';
import { type HallPassChange, PASS_STATUS_TO_TYPE } from './pills/hall-pass-pill-component.ts';
import { behaviorPill, checkInPill, flexTimePill } from './pills/student-pills.ts';

export interface FlexRegistrationChange {
  readonly action: 1 | 2;
  readonly students: readonly MyClassStudent[];
}

const {
  ARIA_LABEL_SELECT_STUDENT_ACTIVE_HALL_PASS,
  ARIA_LABEL_SELECT_STUDENT_OVERDUE_HALL_PASS,
  ARIA_LABEL_SELECT_STUDENT_REQUESTED_HALL_PASS,
} = MyClassMessages;
const NAME_SUFFIXES: Readonly<Partial<Record<HallPassStatus, string>>> = {
  [HallPassStatus.ACTIVE]: ARIA_LABEL_SELECT_STUDENT_ACTIVE_HALL_PASS,
  [HallPassStatus.OVERDUE]: ARIA_LABEL_SELECT_STUDENT_OVERDUE_HALL_PASS,
  [HallPassStatus.PENDING_APPROVAL]: ARIA_LABEL_SELECT_STUDENT_REQUESTED_HALL_PASS,
};

/**
 * The inputs and outputs that a student's card and list row share. The page carries out the
 * actions.
 */
@Directive()
export abstract class StudentCardBase {
  private readonly router = inject(Router);

  readonly student = input.required<MyClassStudent>();
  readonly selected = input(false, { transform: booleanAttribute });
  /** Whether the random pick highlights the student at the moment. */
  readonly showPulse = input(false, { transform: booleanAttribute });
  readonly hidePicture = input(false, { transform: booleanAttribute });
  readonly firstNameFirst = input(false, { transform: booleanAttribute });
  readonly canViewProfile = input(false, { transform: booleanAttribute });
  /** The student's most urgent pass, which may have ended recently. */
  readonly hallPass = input<HallPassDashboardItem>();
  /** Whether an action on the pass is under way. */
  readonly isPassBusy = input(false, { transform: booleanAttribute });
  readonly history = input(NO_HISTORY);
  readonly upcomingPeriod = input<FlexTimePeriod>();
  readonly upcomingFlexActivity = input<FlexTimeActivityInstance>();
  readonly showFlexTime = input(false, { transform: booleanAttribute });
  readonly showCheckIn = input(false, { transform: booleanAttribute });
  readonly showBehaviors = input(false, { transform: booleanAttribute });

  readonly toggleSelected = output<boolean>();
  readonly hallPassChange = output<HallPassChange>();
  readonly flexRegistration = output<FlexRegistrationChange>();

  protected readonly messages = MyClassMessages;
  protected readonly states = HallPassStatus;
  protected readonly name = computed(
    () => `${this.student().firstName} ${this.student().lastName}`,
  );
  /** The accessible name, which also contains what the card shows beside the name. */
  protected readonly label = computed(() => {
    const state = this.hallPass()?.status.state;
    return this.name() + ((state && NAME_SUFFIXES[state]) ?? '');
  });

  protected readonly shownPass = computed(() => {
    const pass = this.hallPass();
    return pass && PASS_STATUS_TO_TYPE[pass.status.state] ? pass : undefined;
  });
  protected readonly checkInPill = computed(() =>
    this.showCheckIn() ? checkInPill(this.student(), this.history().checkIns) : undefined,
  );
  protected readonly flexTimePill = computed(() => {
    const period = this.upcomingPeriod();
    return this.showFlexTime() && period
      ? flexTimePill(period, this.upcomingFlexActivity())
      : undefined;
  });
  protected readonly praisePill = computed(() =>
    this.showBehaviors() ? behaviorPill('praise', this.history().praises) : undefined,
  );
  protected readonly guidancePill = computed(() =>
    this.showBehaviors() ? behaviorPill('guidance', this.history().guidances) : undefined,
  );

  protected toggle(): void {
    this.toggleSelected.emit(!this.selected());
  }

  protected register(action: string): void {
    const { ASSIGN, REGISTER } = MyClassFlexAction;
    this.flexRegistration.emit({
      action: action === 'assign' ? ASSIGN : REGISTER,
      students: [this.student()],
    });
  }

  protected openProfile(): void {
    void this.router.navigate(viewIdCommands(this.student().personHash));
  }
}
