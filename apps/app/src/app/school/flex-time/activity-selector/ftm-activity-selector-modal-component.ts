/*
 * Lets the user pick one activity in a dialog, through a chain of signals. The date gives a range,
 * the range loads the periods, these suggest a period, and the period and the range load the
 * activities. What is offered, and which deadline applies, depends on the role of the signed-in
 * person. The choice goes back through the overlay.
 */
import { Component, computed, inject, linkedSignal, resource, signal } from '@angular/core';
import { hasPeriodEnded, isPastDeadline } from '#domain/flex-time';
import type { FlexTimeActivityInstance } from '#generated/flex_time';
import { SystemAlertComponent } from '#ui/alert';
import { SlBtnComponent } from '#ui/button';
import { FormDateComponent } from '#ui/date';
import { SlEmptyStateComponent } from '#ui/empty-state';
import { SlLoadStatusComponent } from '#ui/load-status';
import {
  MODAL_OVERLAY_DATA,
  ModalOverlayActionType,
  ModalOverlayRef,
  SlOverlayPrimaryComponent,
} from '#ui/overlay';
import { FormSelectComponent } from '#ui/select';
import { FtmActivityMessages } from '../cards/ftm-activity-messages.ts';
import { FtmActivityPickerComponent } from '../cards/ftm-activity-picker-component.ts';
import { FlexTimeActivityInstanceService } from '../shared/flex-time-activity-instance-service.ts';
import { FlexTimePeriodsService } from '../shared/flex-time-periods-service.ts';
import { FlexTimePermissionsService } from '../shared/flex-time-permissions-service.ts';

export interface ActivitySelectorData {
  readonly startDate: Date;
  readonly endDate: Date;
  /**
   * Only sets isAssignment. The offered activities depend on the person's role, not on this value.
   */
  readonly selectorType: 'assign' | 'register';
  /** Leaves out the choice of a period. */
  readonly periodId?: number | undefined;
  /** Offers only what this person teaches. */
  readonly teacher?: { readonly hash: string } | undefined;
  /** Lets the user choose another day from `startDate` on. */
  readonly showDatePicker?: boolean;
}

/** Picks one activity of a period. Closes with SUBMIT and the activity, or without a result. */
@Component({
  selector: 'sl-ftm-activity-selector-modal',
  imports: [
    FormDateComponent,
    FormSelectComponent,
    FtmActivityPickerComponent,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SystemAlertComponent,
  ],
  templateUrl: './ftm-activity-selector-modal-component.html',
})
export class FtmActivitySelectorModalComponent {
  private readonly instances = inject(FlexTimeActivityInstanceService);
  private readonly periodsService = inject(FlexTimePeriodsService);
  private readonly permissions = inject(FlexTimePermissionsService);
  /**
   * The cast checks nothing at runtime, so whoever opens the dialog must pass data of this shape.
   */
  protected readonly data = inject(MODAL_OVERLAY_DATA) as ActivitySelectorData;
  protected readonly overlay = inject<ModalOverlayRef<FlexTimeActivityInstance>>(ModalOverlayRef);

  protected readonly messages = FtmActivityMessages;
  protected readonly isAssignment = this.data.selectorType === 'assign';
  protected readonly date = signal<Date | null>(this.data.startDate);
  private readonly range = computed(() => {
    const { startDate, endDate, showDatePicker } = this.data;
    // A chosen day is both start and end. If the picker is off or its date is cleared, the whole
    // range from the data applies.
    const day = showDatePicker && this.date();
    return day ? { startDate: day, endDate: day } : { startDate, endDate };
  });

  protected readonly periods = resource({
    // With a fixed period the params are undefined, so no periods are requested and the options
    // stay empty.
    params: () => (this.data.periodId ? undefined : this.range()),
    loader: ({ params: { startDate, endDate } }) =>
      this.periodsService.fetchAllMinimal(startDate, endDate),
  });
  private readonly loadedPeriods = computed(() =>
    this.periods.hasValue() ? this.periods.value() : [],
  );
  protected readonly periodOptions = computed(() =>
    this.periodsService.formatPeriodsOptions(this.loadedPeriods()),
  );
  /** At first the one that is running, or the next. */
  protected readonly periodId = linkedSignal(() => {
    const periods = this.loadedPeriods();
    // Takes the first period that hasn't ended, so the list has to be in order of time. With
    // periods ending at 9, 10 and 11, opening at 9:30 selects the second, and opening at noon
    // selects the last.
    const next = periods.find(period => !hasPeriodEnded(period)) ?? periods.at(-1);
    // A fixed period wins. Otherwise the user can overwrite the suggestion, which holds until the
    // loaded periods change.
    return this.data.periodId ?? next?.id;
  });

  protected readonly activities = resource({
    params: () => {
      const periodId = this.periodId();
      // Without a period there is nothing to load, so the resource stays idle.
      return periodId ? { ...this.range(), periodId } : undefined;
    },
    loader: ({ params }) => {
      const { teacher } = this.data;
      // An empty list of hashes stands for no restriction to a teacher.
      return this.instances.fetchAll({ ...params, personHashes: teacher ? [teacher.hash] : [] });
    },
  });
  /**
   * Students see what is open to their registration, and everyone else sees what they are
   * permitted to manage.
   */
  protected readonly offered = computed(() =>
    (this.activities.hasValue() ? this.activities.value() : []).filter(instance =>
      this.isStudent()
        ? instance.activity?.allowStudentToRegister
        : this.permissions.canManageActivityRegistration(instance),
    ),
  );
  /** Each role has a deadline of its own. Administrators have none. */
  protected readonly isPastDeadline = computed(() => {
    // All loaded activities belong to the requested period, so the first one is enough. This also
    // works with a fixed period, where the list of periods is never loaded. Without activities
    // there is no deadline to report.
    const period = this.activities.hasValue() ? this.activities.value()[0]?.period : undefined;
    if (!period || this.permissions.isFlexTimeAdmin()) return false;
    return isPastDeadline(
      this.isStudent() ? period.studentRegistrationDeadline : period.teacherRegistrationDeadline,
    );
  });
  /**
   * The filter in offered returns a new array each time it runs, and each new array clears the
   * choice. An activity from a previous period therefore can't be submitted by accident.
   */
  protected readonly chosen = linkedSignal<
    readonly FlexTimeActivityInstance[],
    FlexTimeActivityInstance | undefined
  >({ source: this.offered, computation: () => undefined });

  protected submit(): void {
    // Nothing is assigned or registered here. The activity is only handed to whoever opened the
    // dialog.
    this.overlay.close(ModalOverlayActionType.SUBMIT, this.chosen());
  }

  private isStudent(): boolean {
    // Someone who is a registrant and also a self manager or higher is not treated as a student,
    // for the offer as well as for the deadline.
    return (
      this.permissions.isFlexTimeRegistrant() && !this.permissions.isFlexTimeSelfManagerOrHigher()
    );
  }
}
