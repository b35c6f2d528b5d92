import { Component, inject, input } from '@angular/core';
import type { ReportType } from '#domain/report/report-type.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import type { ReportTable } from '#ui/report/create-report-table.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { ReportPageMessages } from '../report-messages.ts';
import { ReportPageService } from '../report-page-service.ts';

/** The first rows of a report within a summary, with a button that opens the whole report. */
@Component({
  selector: 'sl-report-top-list',
  imports: [SlBtnComponent, SlReportTableComponent],
  template: `
    <header>
      <h2>{{ heading() }}</h2>
      <sl-btn variant="text" size="small" [id]="seeAllId()" (pressed)="page.openReport(type())">
        {{ messages.SEE_ALL }}<span class="visually-hidden">: {{ heading() }}</span>
      </sl-btn>
    </header>
    <sl-report-table
      disableMaxHeight
      [dataSourceService]="table()"
      [errorTitle]="messages.BACKEND_ERROR"
      [showPaginator]="false"
      [sortable]="false"
    />
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
      overflow: clip;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
      --sl-report-row-height: 3rem;
    }
    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
      padding: 0.5rem 0.75rem 0.5rem 1.25rem;
    }
    h2 {
      margin: 0;
      font: var(--sl-type-header-xs);
    }
    @media (width < 960px) {
      header {
        padding-left: 1rem;
      }
    }
    :host sl-report-table {
      border: 0;
      border-radius: 0;
    }
  `,
  host: { role: 'region', '[attr.aria-label]': 'heading()' },
})
export class ReportTopListComponent<T> {
  protected readonly page = inject(ReportPageService);

  readonly heading = input.required<string>();
  readonly table = input.required<ReportTable<T>>();
  /** The report that "See all" opens. */
  readonly type = input.required<ReportType>();
  /** Names "See all" for analytics. */
  readonly seeAllId = input<string>();

  protected readonly messages = ReportPageMessages;
}
