/*
 * Renders a card with the day, title and time range of one flex period, with a deadline notice
 * above it if the parent asks for one. A clock signal decides between the two forms of the notice:
 * a plain alert that names the deadline, and later a warning that the user can close. The card
 * loads and saves nothing itself.
 */
import { DatePipe } from '@angular/common';
import { Component, computed, input, model } from '@angular/core';
import { format } from 'date-fns';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { isPastDeadline, periodStart } from '#domain/flex-time/flex-period.ts';
import type { MinimalFlexTimePeriod } from '#generated/flex_time';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { FormatTimeRangePipe } from '#ui/time/format-time-pipe.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { FtmActivityInstancesMessages as Messages } from './ftm-activity-instances-messages.ts';

/** The selected period. Teachers also see until when they can change registrations. */
@Component({
  selector: 'sl-ftm-active-period',
  imports: [DatePipe, FormatTimeRangePipe, SystemAlertComponent],
  template: `
    @if (showsDeadline() && period().teacherRegistrationDeadline) {
      @if (!isLocked()) {
        <sl-system-alert type="default" [message]="beforeDeadline()" />
      } @else if (!isWarningDismissed()) {
        <sl-system-alert
          dismissable
          type="warning"
          [message]="messages.ALERT_AFTER_DEADLINE"
          (dismissSnackbar)="isWarningDismissed.set(true)"
        />
      }
    }
    <div class="period">
      <span class="day" aria-hidden="true">
        <small>{{ day() | date: 'MMM' }}</small>
        <b>{{ day() | date: 'd' }}</b>
      </span>
      <div>
        <h2 class="header-md lines lines-2">{{ period().title }}</h2>
        <p class="body-sm">{{ day() | date: 'EEEE, MMM d' }} · {{ period() | formatTimeRange }}</p>
      </div>
    </div>
  `,
  styles: `
    :host {
      display: block;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
      overflow: clip;
    }
    sl-system-alert {
      border-radius: 0;
    }
    .period {
      display: flex;
      align-items: center;
      gap: 1rem;
      padding: 1rem 1.25rem;
    }
    .day {
      display: grid;
      place-items: center;
      width: 3rem;
      padding: 0.375rem 0;
      border-radius: var(--sl-radius-medium);
      background: var(--sl-bg-selected);
      color: var(--sl-primary);
      text-transform: uppercase;
    }
    .day b {
      font: var(--sl-type-header-sm);
    }
    p {
      color: var(--sl-text-muted);
    }
  `,
})
export class FtmActivePeriodComponent {
  readonly period = input.required<MinimalFlexTimePeriod>();
  /** Whether to show the deadline. Administrators have none. */
  readonly showsDeadline = input(false);
  /**
   * The page keeps this state, so that the warning is closed for all periods that the user opens.
   */
  readonly isWarningDismissed = model(false);

  protected readonly messages = Messages;
  /**
   * A signal, so the notice changes from the plain alert to the warning while the page stays open,
   * without new input.
   */
  private readonly now = injectNow(MINUTE);
  /**
   * The day tile and the line below the title both format this one date, so they can't disagree.
   */
  protected readonly day = computed(() => periodStart(this.period()));
  /**
   * The template reads this only after it has checked that the period has a teacher deadline.
   */
  protected readonly isLocked = computed(() =>
    isPastDeadline(this.period().teacherRegistrationDeadline, this.now()),
  );
  /**
   * Computed signals are lazy, so this runs only when the template shows the alert. That branch
   * requires a deadline, which is what makes the non-null assertion below hold. Reading this
   * signal anywhere else needs the same check first.
   */
  protected readonly beforeDeadline = computed(() => {
    const deadline = fromDateTime(this.period().teacherRegistrationDeadline!);
    // The pattern pads the day and uses a 12-hour clock: on the 5th at 14:05 the text has 05 for
    // the day and ends in 2:05pm.
    return `${Messages.ALERT_BEFORE_DEADLINE} ${format(deadline, 'EEE MMM dd  - h:mmaaa')}`;
  });
}
