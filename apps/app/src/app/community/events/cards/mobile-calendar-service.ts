import { Service, inject } from '@angular/core';
import { toInstant } from '#domain/event/event-time.ts';
import type { LongEventCardView } from '#generated/content_view';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { phoneShell } from '#platform/device/phone-shell.ts';
import { saveBytesAsFile } from '#platform/file/save-bytes-as-file.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { sanitizeHtml, stripHtml } from '#ui/html/sanitize-html.ts';
import { EventCardsMessages as messages } from './event-cards-messages.ts';

type CalendarEvent = Pick<
  LongEventCardView,
  'title' | 'location' | 'fullBody' | 'ticketUrl' | 'startTimestamp' | 'endTimestamp'
>;

const toUtc = (date: Date) => `${date.toISOString().replace(/[-:]|\..*/g, '')}Z`;
const escapeText = (text: string) => text.replace(/[\\;,]/g, '\\$&').replace(/\r\n?|\n/g, '\\n');
/** Elsewhere a line break would start a line of its own. */
const oneLine = (text: string) => text.replace(/[\r\n]/g, '');

/** The text of a body, whose paragraphs and list items each start a new line. */
function toLines(html: string): string {
  const body = sanitizeHtml(html);
  for (const end of body.querySelectorAll('br, p, li:not(:has(p))')) end.after('\n');
  return body.textContent.trim();
}

export function toCalendarFile(event: CalendarEvent, uid: string): string {
  const start = toUtc(toInstant(event.startTimestamp)!);
  const end = toInstant(event.endTimestamp);
  return [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    'CALSCALE:GREGORIAN',
    'METHOD:PUBLISH',
    'PRODID:-//Sorla Solutions//Sorla//EN',
    'BEGIN:VEVENT',
    `UID:${oneLine(uid)}`,
    'SEQUENCE:1',
    `DTSTAMP:${start}`,
    `DTSTART:${start}`,
    ...(end ? [`DTEND:${toUtc(end)}`] : []),
    `SUMMARY:${escapeText(stripHtml(event.title))}`,
    `DESCRIPTION:${escapeText(toLines(event.fullBody))}`,
    `URL:${oneLine(event.ticketUrl)}`,
    'END:VEVENT',
    'END:VCALENDAR',
  ].join('\r\n');
}

/**
 * Adds an event to the person's own calendar: directly on phones, and with a calendar file
 * elsewhere.
 */
@Service()
export class MobileCalendarService {
  private readonly failures = inject(FailureService);
  private readonly runtime = inject(AppRuntimeService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  /** Failures are shown here. `uid` identifies the event in the calendar. */
  async addLongEventContentToCalendar(event: CalendarEvent, uid: string): Promise<void> {
    if (!event.startTimestamp) {
      this.snackBar.error(messages.CALENDAR_NO_START);
      return;
    }
    try {
      if (this.runtime.isNativeApp()) await this.addToDevice(event);
      else {
        const file = new Blob([toCalendarFile(event, uid)], { type: 'text/calendar' });
        saveBytesAsFile(file, `sorla_event-${uid}.ics`);
      }
    } catch (error) {
      this.failures.show(messages.CALENDAR_FAILED, error);
    }
  }

  private async addToDevice(event: CalendarEvent): Promise<void> {
    const calendar = phoneShell.plugins?.calendar;
    if (!calendar) throw new Error('The phone shell has no calendar');
    const options = {
      ...calendar.getCalendarOptions(),
      ...(event.ticketUrl && { url: event.ticketUrl }),
    };
    const start = toInstant(event.startTimestamp)!;
    const fields = [
      stripHtml(event.title),
      event.location,
      toLines(event.fullBody),
      start,
      toInstant(event.endTimestamp) ?? start,
      options,
    ] as const;
    const found = await new Promise<readonly unknown[]>((resolve, reject) =>
      calendar.findEventWithOptions(...fields, resolve, reject),
    );
    if (found.length) {
      this.snackBar.warning(messages.CALENDAR_ALREADY_ADDED(fields[0]));
      return;
    }
    await new Promise<unknown>((resolve, reject) =>
      calendar.createEventInteractivelyWithOptions(...fields, resolve, reject),
    );
  }
}
