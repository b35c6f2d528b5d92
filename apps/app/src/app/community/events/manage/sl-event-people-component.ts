/*
 * Lists the people of one event who have a chosen status, in a modal table with a status select
 * and, outside the native app, an export button. The opener passes the event and a starting status
 * as overlay data. From then on the `status` signal is the shared state: the select writes it, and
 * the table's filter, its fetches, its columns and the export read it.
 */
import { Component, inject, signal } from '@angular/core';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { EventReportColumn } from '#domain/event/event-report-column.ts';
import { EventStatus } from '#domain/event/event-status.ts';
import { ReportColumn } from '#domain/report/report-column.ts';
import type { EventPerson } from '#generated/event';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import type { ColumnInfo } from '#ui/report/column-info.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { createReportExport } from '#ui/report/create-report-export.ts';
import { createReportTable } from '#ui/report/create-report-table.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { EVENT_PEOPLE_CHANGED } from '#app/community/event-data/event-content-service.ts';
import { EventManageMessages as messages } from './event-manage-messages.ts';
import { EventManagementService } from './event-management-service.ts';

/**
 * What the opener must pass as overlay data. `status` is only the initial choice, while the other
 * values stay fixed as long as the overlay is open.
 */
export interface EventPeopleData {
  readonly eventTitle: string;
  readonly status: EventStatus;
  readonly hasTickets: boolean;
  readonly contextHash: string;
}

/**
 * The tiles of SlEventManagementComponent open the table with one of the first four. Interested,
 * invited and not going are reached through the select.
 */
const OPTIONS = [
  { value: EventStatus.GOING, label: messages.GOING },
  { value: EventStatus.CHECKED_IN, label: messages.CHECKED_IN },
  { value: EventStatus.CHECKED_OUT, label: messages.CHECKED_OUT },
  { value: EventStatus.NOT_CHECKED_IN, label: messages.NOT_CHECKED_IN },
  { value: EventStatus.INTERESTED, label: messages.INTERESTED },
  { value: EventStatus.INVITED, label: messages.INVITED },
  { value: EventStatus.NOT_GOING, label: messages.CANT_GO },
];

/**
 * These columns stand first for every status.
 */
const IDENTITY: readonly ColumnInfo<EventPerson>[] = [
  {
    key: ReportColumn.NAME,
    header: messages.NAME,
    sort: true,
    isTitle: true,
    width: 'flex-medium',
  },
  { key: ReportColumn.STUDENT_ID, header: messages.STUDENT_ID, sort: true },
];
/**
 * Kept apart from the other columns because it is added only for events with tickets.
 */
const TICKETS: ColumnInfo<EventPerson> = {
  key: EventReportColumn.TICKETS,
  header: messages.TICKETS,
  type: 'number',
  sort: true,
};
/**
 * Left out for people who aren't going.
 */
const TIMES: readonly ColumnInfo<EventPerson>[] = [
  {
    key: EventReportColumn.CHECKIN_TIME,
    header: messages.CHECKED_IN,
    type: 'time',
    sort: true,
    // A missing time is passed on as it is, since there is nothing to convert for a person who
    // hasn't checked in.
    accessorFn: ({ checkinTime }) => checkinTime && fromDateTime(checkinTime),
  },
  {
    key: EventReportColumn.CHECKOUT_TIME,
    header: messages.CHECKED_OUT,
    type: 'time',
    sort: true,
    accessorFn: ({ checkoutTime }) => checkoutTime && fromDateTime(checkoutTime),
  },
];

/** The table of an event's people with a status, which can be exported. */
@Component({
  selector: 'sl-event-people-component',
  imports: [FormSelectComponent, SlBtnComponent, SlOverlayPrimaryComponent, SlReportTableComponent],
  template: `
    <sl-overlay-primary [overlayTitle]="messages.REPORT(data.eventTitle)">
      <div class="toolbar">
        <sl-form-select
          condensed
          [placeholder]="messages.STATUS"
          [options]="options"
          [(value)]="status"
        />
        @if (canDownloadExport) {
          <sl-btn
            variant="outlined"
            icon="sl-export"
            [loading]="export.isExporting()"
            (pressed)="export.start()"
            >{{ messages.EXPORT }}</sl-btn
          >
        }
      </div>
      <sl-report-table disableMaxHeight [dataSourceService]="table" />
    </sl-overlay-primary>
  `,
  styles: `
    .toolbar {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 0.75rem;
      margin-bottom: 1rem;
    }
    sl-form-select {
      width: 14rem;
    }
  `,
})
export class SlEventPeopleComponent {
  private readonly service = inject(EventManagementService);
  protected readonly data = inject<EventPeopleData>(MODAL_OVERLAY_DATA);

  protected readonly messages = messages;
  protected readonly options = OPTIONS;
  /**
   * The export button is rendered only when this is true, so the native app offers the table
   * without an export.
   */
  protected readonly canDownloadExport = !inject(AppRuntimeService).isNativeApp();
  /**
   * Field initializers run in order, so `data` must stay above this line, and `status` above the
   * table that uses it as its filter.
   */
  protected readonly status = signal<EventStatus>(this.data.status);
  protected readonly table = createReportTable<EventPerson>({
    filter: this.status,
    // Name and student ID together identify a row: two people called Kim with the IDs 12 and 34
    // become "Kim 12" and "Kim 34".
    idOf: ({ name, studentId }) => `${name} ${studentId}`,
    // The status is read at the time of each fetch, so a fetch after a switch asks for the new
    // status.
    fetch: query => this.service.getEventPeople(this.data.contextHash, this.status(), query),
    // A function, because the columns depend on the selected status. Going, for an event with
    // tickets, gives five columns: name, student ID, tickets and both times. Not going, without
    // tickets, gives only the first two.
    columns: () => [
      ...IDENTITY,
      ...(this.data.hasTickets ? [TICKETS] : []),
      ...(this.status() === EventStatus.NOT_GOING ? [] : TIMES),
    ],
  });
  /**
   * Reads the status when the export runs, so the exported people are those of the status selected
   * then, not of the one the overlay was opened with.
   */
  protected readonly export = createReportExport(() =>
    this.service.exportEventPeople(this.data.contextHash, this.status()),
  );

  /**
   * People can be checked in or out while the table is open, which changes its rows without any
   * change to the filter.
   */
  constructor() {
    refreshOn(EVENT_PEOPLE_CHANGED, this.table);
  }
}
