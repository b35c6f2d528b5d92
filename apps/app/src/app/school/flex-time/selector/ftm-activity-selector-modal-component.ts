import { Component, computed, inject, linkedSignal, resource, signal } from '@angular/core';
import { format, startOfToday } from 'date-fns';
import { hasPeriodEnded, isPastDeadline, periodStart } from '#domain/flex-time/flex-period.ts';
import type { FlexTimeActivityInstance } from '#generated/flex_time';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormDateComponent } from '#ui/date/form-date-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { ActivitySearch } from '../cards/activity-search.ts';
import { FtmActivityMessages as Messages } from '../cards/ftm-activity-messages.ts';
import { FtmActivityPickerComponent } from '../cards/ftm-activity-picker-component.ts';
import type { ActivitySelectorData } from '../shared/activity-selector-options.ts';
import { FlexTimePeriodsService } from '../flex-time-periods-service.ts';
import { FlexTimePermissionsService } from '../flex-time-permissions-service.ts';

/** Lets the user select an activity of a period. Closes with SUBMIT and the activity. */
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
  template: `
    <sl-overlay-primary
      size="auto"
      titleIcon="sl-flextime-menu-o"
      titleIconColor="teal"
      [overlayTitle]="isAssigning ? messages.MODAL_TITLE_ASSIGN : messages.MODAL_TITLE_REGISTER"
      [overlaySubtitle]="subtitle()"
    >
      @if (data.showDatePicker || !data.periodId) {
        <div class="filters">
          @if (data.showDatePicker) {
            <sl-form-date [minDate]="today" [value]="date()" (dateChanged)="date.set($event)" />
          }
          @if (!data.periodId) {
            <sl-form-select
              [placeholder]="messages.PERIOD_FILTER_LABEL"
              [options]="periodOptions()"
              [loading]="periods.isLoading()"
              [disabled]="periods.isLoading()"
              [(value)]="periodId"
            />
          }
        </div>
      }
      <sl-load-status [source]="periods" [failed]="messages.MODAL_ERROR_FETCHING_ACTIVITIES" />
      @if (obstacle(); as message) {
        <sl-system-alert type="error" [message]="message" />
      } @else if (periods.hasValue() && !periodId()) {
        <sl-empty-state
          [title]="messages.EMPTY_PERIODS_TITLE"
          [subtitle]="messages.EMPTY_PERIODS_MESSAGE"
        />
      } @else if (periods.hasValue()) {
        <sl-load-status [source]="instances" [failed]="messages.MODAL_ERROR_FETCHING_ACTIVITIES" />
        @if (instances.hasValue()) {
          <sl-ftm-activity-picker
            [activities]="offered()"
            [selectedId]="chosen()?.id"
            [showTeachers]="!data.teacher"
            [canOverbook]="!isStudent"
            [search]="search"
            (activitySelected)="chosen.set($event)"
          >
            <sl-empty-state
              empty
              [title]="messages.EMPTY_STATE_TITLE"
              [subtitle]="messages.EMPTY_STATE_SUBTITLE_GENERIC"
            />
          </sl-ftm-activity-picker>
        }
      }
      <ng-template #overlayFooter>
        <sl-btn variant="text" (pressed)="overlay.close(actions.CLOSE)">{{
          messages.PERIOD_SELECTOR_MODAL_CANCEL_BTN
        }}</sl-btn>
        <sl-btn [disabled]="!chosen()" (pressed)="overlay.close(actions.SUBMIT, chosen())">{{
          isAssigning ? messages.MODAL_BUTTON_ASSIGN : messages.MODAL_BUTTON_REGISTER
        }}</sl-btn>
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    .filters {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(13rem, 100%), 1fr));
      gap: 0.75rem;
      margin-bottom: 0.75rem;
    }
  `,
})
export class FtmActivitySelectorModalComponent {
  private readonly now = injectNow(MINUTE);
  private readonly periodsService = inject(FlexTimePeriodsService);
  private readonly permissions = inject(FlexTimePermissionsService);
  protected readonly data = inject(MODAL_OVERLAY_DATA) as ActivitySelectorData;
  protected readonly overlay = inject<ModalOverlayRef<FlexTimeActivityInstance>>(ModalOverlayRef);

  protected readonly actions = ModalOverlayActionType;
  protected readonly messages = Messages;
  protected readonly today = startOfToday();
  protected readonly isAssigning = this.data.selectorType === 'assign';
  protected readonly isStudent = this.permissions.isFlexTimeRegistrant();

  protected readonly search = this.data.search ?? new ActivitySearch();
  protected readonly date = signal(this.data.startDate);
  protected readonly periods = resource({
    params: () =>
      this.data.showDatePicker
        ? { start: this.date(), end: this.date() }
        : { start: this.data.startDate, end: this.data.endDate },
    loader: ({ params: { start, end } }) => this.periodsService.fetchAllMinimal(start, end),
  });
  private readonly loadedPeriods = computed(() =>
    this.periods.hasValue() ? this.periods.value() : [],
  );
  protected readonly periodOptions = computed(() =>
    this.periodsService.formatPeriodsOptions(this.loadedPeriods()),
  );
  protected readonly periodId = linkedSignal<number | null>(() => {
    const { periodId, initialPeriodId } = this.data;
    if (periodId) return periodId;
    const periods = this.loadedPeriods();
    const first =
      periods.find(({ id }) => id === initialPeriodId) ??
      periods.find(period => !hasPeriodEnded(period)) ??
      periods.at(-1);
    return first?.id ?? null;
  });
  private readonly period = computed(() =>
    this.loadedPeriods().find(({ id }) => id === this.periodId()),
  );

  /** Contains the period if the user doesn't choose it here. */
  protected readonly subtitle = computed(() => {
    const period = this.data.periodId ? this.period() : undefined;
    return period ? `${period.title} · ${format(periodStart(period), 'EEE MMM d')}` : '';
  });

  protected readonly instances = resource({
    params: () => this.periodId() ?? undefined,
    loader: ({ params: periodId }) =>
      this.data.fetchInstances({
        periodId,
        personHashes: this.data.teacher ? [this.data.teacher.hash] : [],
      }),
  });
  /** The activities for which the user may register people. */
  protected readonly offered = computed(() =>
    (this.instances.hasValue() ? this.instances.value() : []).filter(instance =>
      this.isStudent
        ? instance.activity?.allowStudentToRegister
        : this.permissions.canOverrideRegistration(instance, this.now()),
    ),
  );
  protected readonly chosen = linkedSignal<number | null, FlexTimeActivityInstance | undefined>({
    source: this.periodId,
    computation: () => undefined,
  });

  /** The reason why nothing can be selected. Administrators have no deadline. */
  protected readonly obstacle = computed(() => {
    const period = this.period();
    if (!period || this.permissions.isFlexTimeAdmin()) return undefined;
    const { studentRegistrationDeadline, teacherRegistrationDeadline } = period;
    const deadline = this.isStudent ? studentRegistrationDeadline : teacherRegistrationDeadline;
    const isLate = hasPeriodEnded(period, this.now()) || isPastDeadline(deadline, this.now());
    if (isLate) return Messages.PERIOD_PAST_DEADLINE;
    const isOpen = this.isStudent
      ? period.enableStudentSelfManagement
      : period.enableStudentManagement;
    return isOpen ? undefined : Messages.PERIOD_LOCKED;
  });
}
