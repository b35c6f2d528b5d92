import { Component, inject, signal } from '@angular/core';
import { fromDateTime } from '#domain/date';
import { EventReportColumn, EventStatus } from '#domain/event';
import { ReportColumn } from '#domain/report';
import type { EventPerson } from '#generated/event';
import { AppRuntimeService } from '#platform/device';
import { SlBtnComponent } from '#ui/button';
import { MODAL_OVERLAY_DATA, SlOverlayPrimaryComponent } from '#ui/overlay';
import {
  type ColumnInfo,
  SlReportTableComponent,
  createReportExport,
  createReportTable,
} from '#ui/report';
import { FormSelectComponent } from '#ui/select';
import { refreshOn } from '#ui/stream-manager';
import { EVENT_PEOPLE_CHANGED } from '#app/community/event-data';
import { EventManageMessages as messages } from './event-manage-messages.ts';
import { EventManagementService } from './event-management-service.ts';

export interface EventPeopleData {
  readonly eventTitle: string;
  readonly status: EventStatus;
  readonly hasTickets: boolean;
  readonly contextHash: string;
}

const OPTIONS = [
  { value: EventStatus.GOING, label: messages.GOING },
  { value: EventStatus.CHECKED_IN, label: messages.CHECKED_IN },
  { value: EventStatus.CHECKED_OUT, label: messages.CHECKED_OUT },
  { value: EventStatus.NOT_CHECKED_IN, label: messages.NOT_CHECKED_IN },
  { value: EventStatus.INTERESTED, label: messages.INTERESTED },
  { value: EventStatus.INVITED, label: messages.INVITED },
  { value: EventStatus.NOT_GOING, label: messages.CANT_GO },
];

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
const TICKETS: ColumnInfo<EventPerson> = {
  ...{ key: EventReportColumn.TICKETS, header: messages.TICKETS },
  ...{ type: 'number', sort: true },
};
const TIMES: readonly ColumnInfo<EventPerson>[] = [
  {
    ...{ key: EventReportColumn.CHECKIN_TIME, header: messages.CHECKED_IN },
    ...{ type: 'time', sort: true },
    accessorFn: ({ checkinTime }) => checkinTime && fromDateTime(checkinTime),
  },
  {
    ...{ key: EventReportColumn.CHECKOUT_TIME, header: messages.CHECKED_OUT },
    ...{ type: 'time', sort: true },
    accessorFn: ({ checkoutTime }) => checkoutTime && fromDateTime(checkoutTime),
  },
];

/** The people of an event by their status, as a table and a file. */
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
  protected readonly canDownloadExport = !inject(AppRuntimeService).isNativeApp();
  protected readonly status = signal<EventStatus>(this.data.status);
  protected readonly table = createReportTable<EventPerson>({
    filter: this.status,
    idOf: ({ name, studentId }) => `${name} ${studentId}`,
    fetch: query => this.service.getEventPeople(this.data.contextHash, this.status(), query),
    columns: () => [
      ...IDENTITY,
      ...(this.data.hasTickets ? [TICKETS] : []),
      ...(this.status() === EventStatus.NOT_GOING ? [] : TIMES),
    ],
  });
  protected readonly export = createReportExport(() =>
    this.service.exportEventPeople(this.data.contextHash, this.status()),
  );

  constructor() {
    refreshOn(EVENT_PEOPLE_CHANGED, this.table);
  }
}
