/*
 * Shows the student's upcoming flex periods, with counts of registered and unregistered ones and a
 * filter between them. The service supplies the schedule; `periods` keeps the upcoming part, and
 * both the counts and the `shown` list are computed from that. The filter is stored in the query
 * parameter `periods`, so the toggle only writes the parameter and the list follows. After a
 * registration in the scheduler this component just shows a dialog, since the service itself
 * refreshes the schedule when registrations change.
 */
import { Component, computed, inject } from '@angular/core';
import { QueryParamService } from '#app/core/query-params/query-param-service.ts';
import { FtmStudentSchedulerComponent } from '#app/school/flex-time/components/ftm-student-scheduler-component.ts';
import { isUpcomingPeriod } from '#domain/flex-time/flex-period.ts';
import type { Registration } from '#generated/flex_time';
import {
  SystemAlertModalHangTime,
  SystemAlertModalType,
} from '#ui/alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { ToolsSplitCardComponent } from '../../tools-split-card-component.ts';
import { StFlexTimeMessages as Messages } from './flex-time-messages.ts';
import { StFlexTimeService } from './st-flex-time-service.ts';

/**
 * The values are also what the query parameter `periods` contains, so renaming one makes existing
 * links with the old value fall back to 'all'.
 */
const FILTERS = [
  { label: Messages.ALL, value: 'all' },
  { label: Messages.REGISTERED, value: 'registered' },
  { label: Messages.UNREGISTERED, value: 'unregistered' },
] as const;

/** The flex periods of the coming month, with the student's activity in each. */
@Component({
  selector: 'sl-st-flex-time',
  imports: [
    FtmStudentSchedulerComponent,
    SlLoadStatusComponent,
    ToggleGroupComponent,
    ToolsSplitCardComponent,
  ],
  providers: [QueryParamService, StFlexTimeService],
  template: `
    <sl-load-status [source]="schedule" [failed]="messages.FETCH_SCHEDULE_ERROR" />
    @if (loaded()) {
      <sl-tools-split-card
        [leftTitle]="'' + registeredCount()"
        [leftSubtitle]="messages.REGISTERED_PERIODS"
        [rightTitle]="'' + (periods().length - registeredCount())"
        [rightSubtitle]="messages.UNREGISTERED_PERIODS"
      />
      <sl-toggle-group
        [label]="messages.PERIODS"
        [options]="filters"
        [value]="filter()"
        (valueChange)="filterSchedules($event)"
      />
      <sl-ftm-activites-student-scheduler
        [schedule]="shown()"
        (activityRegistered)="activityRegistered($event)"
      />
    }
  `,
  styleUrl: '../../personal-page.css',
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 32rem);
      justify-content: center;
    }
    sl-toggle-group {
      width: auto;
      margin: 0.75rem 0;
    }
  `,
})
export class StFlexTimeComponent {
  private readonly alerts = inject(SystemAlertModalService);
  private readonly now = injectNow(MINUTE);
  private readonly query = inject(QueryParamService);

  protected readonly messages = Messages;
  protected readonly filters = FILTERS;
  /**
   * Must come before `loaded` and `schedule`, whose initializers read from it.
   */
  private readonly service = inject(StFlexTimeService);
  protected readonly loaded = this.service.loaded;
  protected readonly schedule = this.service.schedule;

  private readonly params = this.query.useQueryParams({ periods: '' });
  /**
   * An absent or unknown parameter value selects 'all'.
   */
  protected readonly filter = computed(
    () => FILTERS.find(({ value }) => value === this.params().periods)?.value ?? 'all',
  );
  /**
   * Reads the clock signal once, so every period is compared with the same moment, and periods
   * drop out as time passes without a new request.
   */
  protected readonly periods = computed(() => {
    const now = this.now();
    return (this.loaded() ?? []).filter(period => isUpcomingPeriod(period, now));
  });
  /**
   * Counts over `periods`, not `shown`, so the card does not change with the filter. With 12
   * upcoming periods and 7 registrations it shows 7 and 5.
   */
  protected readonly registeredCount = computed(
    () => this.periods().filter(({ myRegistration }) => myRegistration).length,
  );
  /**
   * `!!` turns the optional registration into a boolean for the comparison: 'registered' keeps the
   * periods that have one, 'unregistered' those that have none.
   */
  protected readonly shown = computed(() => {
    const filter = this.filter();
    return this.periods().filter(
      ({ myRegistration }) => filter === 'all' || !!myRegistration === (filter === 'registered'),
    );
  });

  protected async filterSchedules(periods: unknown): Promise<void> {
    await this.query.updateQueryParams({ periods });
  }

  /**
   * The registration may come without an activity; the name is then empty and the dialog still
   * opens.
   */
  protected async activityRegistered({ registration }: Registration): Promise<void> {
    const name = registration.value?.activity?.name ?? '';
    await this.alerts.open({
      modalType: SystemAlertModalType.SUCCESS,
      heading: Messages.REGISTRATION_SUCCESS_TITLE,
      message: Messages.REGISTRATION_SUCCESS_SUB_MESSAGE + name,
      hangTime: SystemAlertModalHangTime.SHORT,
    });
  }
}
