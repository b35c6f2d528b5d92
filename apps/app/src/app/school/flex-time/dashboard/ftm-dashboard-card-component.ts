import { DecimalPipe } from '@angular/common';
import { Component, computed, input, output } from '@angular/core';
import { FlexCheckinStatus } from '#domain/report/report-filters.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { SlTagComponent, type SlTagColor } from '#ui/tag/sl-tag-component.ts';
import type { DashboardTile } from './dashboard-tile.ts';
import { FtmDashboardMessages as Messages } from './ftm-dashboard-messages.ts';

const { IN, TARDY, ABSENT } = FlexCheckinStatus;

/** The report behind a count. */
export interface DashboardReport {
  readonly type: ReportType;
  readonly periodId: number;
  readonly activityId?: number | undefined;
  readonly statuses?: readonly FlexCheckinStatus[] | undefined;
}

interface Row {
  readonly id: string;
  readonly label: string;
  readonly count: number;
  readonly color: SlTagColor;
  readonly type?: ReportType;
  readonly statuses?: readonly FlexCheckinStatus[];
}

/** The counts of a period or an activity. Each opens the report with the counted people. */
@Component({
  selector: 'sl-ftm-dashboard-card',
  imports: [DecimalPipe, SlBtnComponent, SlPressComponent, SlTagComponent],
  template: `
    <header>
      <div>
        <h3 [class]="tile().activityId ? 'header-xs' : 'header-sm'" [title]="tile().name">
          {{ tile().name }}
        </h3>
        <p class="body-xs">{{ tile().details }}</p>
      </div>
      <sl-btn
        variant="icon"
        size="small"
        icon="right-arrow-active"
        [id]="reportId()"
        [canGrow]="false"
        [tooltip]="messages.OPEN_REPORT(tile().name)"
        (pressed)="open()"
      />
    </header>
    @if (tile().tags.length) {
      <div class="tags">
        @for (tag of tile().tags; track tag.text) {
          <sl-tag size="small" [color]="tag.color">{{ tag.text }}</sl-tag>
        }
      </div>
    }
    @for (row of rows(); track row.id) {
      <button type="button" [slPress]="'flextime-dashboard-click-' + row.id" (pressed)="open(row)">
        {{ row.label }}
        <sl-tag [size]="tile().activityId ? 'small' : 'large'" [color]="row.color">{{
          row.count | number
        }}</sl-tag>
      </button>
    }
  `,
  styleUrl: './ftm-dashboard-card-component.css',
})
export class FtmDashboardCardComponent {
  readonly tile = input.required<DashboardTile>();
  readonly reportOpened = output<DashboardReport>();

  protected readonly messages = Messages;
  protected readonly reportId = computed(
    () => `flextime-dashboard-click-${this.tile().activityId ? 'activity-card' : 'period'}`,
  );
  protected readonly rows = computed((): Row[] => {
    const { registered, unregistered, checkedIn, absent, isOverbooked } = this.tile();
    const alertIf = (isAlert: boolean | undefined) => (isAlert ? 'yellow' : 'blue');
    return [
      {
        id: 'registered',
        label: Messages.STUDENTS_REGISTERED,
        count: registered,
        color: alertIf(isOverbooked),
      },
      ...(unregistered === undefined
        ? []
        : [
            {
              id: 'not-registered',
              label: Messages.STUDENTS_NOT_REGISTERED,
              count: unregistered,
              color: alertIf(unregistered > 0),
              type: ReportType.FLEX_PERIOD_UNREGISTERED,
            } as const,
          ]),
      {
        id: 'checked-in',
        label: Messages.STUDENTS_CHECKED_IN,
        count: checkedIn,
        color: 'blue',
        statuses: [IN, TARDY],
      },
      {
        id: 'not-checked-in',
        label: Messages.STUDENTS_NOT_CHECKED_IN,
        count: absent,
        color: absent ? 'red' : 'blue',
        statuses: [ABSENT],
      },
    ];
  });

  protected open({ type = ReportType.FLEX_PERIOD_REGISTERED, statuses }: Partial<Row> = {}): void {
    const { periodId, activityId } = this.tile();
    this.reportOpened.emit({ type, periodId, activityId, statuses });
  }
}
