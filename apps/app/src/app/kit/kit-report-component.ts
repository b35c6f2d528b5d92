/*
 * Runs a filterable, sortable report with row selection over 250 generated passes held in memory.
 * The filters form writes its state into the filter signal, the table's fetch calls findPasses,
 * and that method reads the signal and returns one page. The Answer filter switches between rows,
 * an empty result and a thrown error, so each outcome can be seen. Fields are built in order:
 * filter before table, table before selection.
 */
import { Component, signal } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import type { FilterValues, FiltersFormData } from '#ui/filter/filter-field.ts';
import { FiltersFormComponent } from '#ui/filter/filters-form-component.ts';
import { type ReportQuery, createReportTable } from '#ui/report/create-report-table.ts';
import { ReportViewComponent } from '#ui/report/report-view-component.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { createReportExport } from '#ui/report/create-report-export.ts';
import { createSelection } from '#ui/selection/create-selection.ts';

/**
 * The remainder by 3 stays within the three types, so the non-null assertion holds. Index 4 gives
 * id 5, 'Library' and 28 % 25 = 3 minutes; minutes range from 0 to 24.
 */
const passes = Array.from({ length: 250 }, (_, index) => ({
  id: index + 1,
  student: `Student ${index + 1}`,
  type: ['Restroom', 'Library', 'Health office'][index % 3]!,
  minutes: (index * 7) % 25,
}));

@Component({
  selector: 'sl-kit-report',
  imports: [FiltersFormComponent, ReportViewComponent, SlBtnComponent, SlReportTableComponent],
  template: `
    <sl-manager-overlay-reports-subpage
      [dataService]="table"
      [exporting]="export.isExporting()"
      (exportListPressed)="export.start()"
    >
      <ng-template #header>
        <sl-filters-form showChips [data]="filters" (state)="filter.set($event)" />
      </ng-template>
      <ng-template #content>
        <sl-report-table [dataSourceService]="table" [actionService]="selection">
          <ng-template #actionBar>
            <sl-btn variant="text" icon="archive-file" (pressed)="selection.clearSelection()">
              Archive
            </sl-btn>
          </ng-template>
        </sl-report-table>
      </ng-template>
    </sl-manager-overlay-reports-subpage>
  `,
  styleUrl: './kit-section.css',
})
export class KitReportComponent {
  protected readonly filter = signal<FilterValues>({});
  /**
   * The keys are the names under which findPasses reads the values. It uses type, student and
   * answer; people and lists are displayed but do not narrow the rows.
   */
  protected readonly filters: FiltersFormData = {
    type: {
      type: 'single-select',
      label: 'Pass type',
      options: ['Restroom', 'Library', 'Health office'].map(label => ({ label, value: label })),
    },
    student: { type: 'text', label: 'Student' },
    people: { type: 'people-search', label: 'Issued by', value: ['Mei'] },
    lists: { type: 'user-list', label: 'User lists' },
    answer: {
      type: 'toggle-group',
      label: 'Answer',
      value: 'Rows',
      default: 'Rows',
      options: ['Rows', 'None', 'Failure'].map(label => ({ label, value: label })),
    },
  };
  protected readonly table = createReportTable({
    filter: this.filter,
    idOf: (pass: (typeof passes)[number]) => pass.id,
    columns: () => [
      { key: 'student', header: 'Student', isTitle: true },
      { key: 'type', header: 'Pass', type: 'tag' },
      { key: 'minutes', header: 'Minutes', type: 'number', sort: true },
    ],
    rowActions: () => [{ icon: 'sl-edit', label: 'Edit', run: () => undefined }],
    fetch: query => Promise.resolve(this.findPasses(query)),
  });
  protected readonly selection = createSelection(this.table.rows, ({ id }) => id);

  /**
   * The function rejects on each call, so an export started here never yields a file.
   */
  protected readonly export = createReportExport(() => Promise.reject(new Error('A sample')));

  private findPasses({ offset, limit, sort }: ReportQuery) {
    const { type, student, answer } = this.filter() as Record<string, string | null>;
    if (answer === 'Failure') throw new Error('A sample');
    if (answer === 'None') return { items: [] };
    // An unset type or student lets each pass through. The name match is a case-sensitive
    // substring test, so 'Student 25' finds both 25 and 250. filter returns a new array, which
    // keeps the sort below from reordering the shared passes.
    const found = passes.filter(
      pass => (!type || pass.type === type) && pass.student.includes(student ?? ''),
    );
    // Descending flips the sign: for 3 and 10 minutes the comparison gives -1 * (3 - 10) = 7,
    // which puts 10 first. Only minutes are compared, matching the one column marked as sortable.
    const way = sort?.direction === 'desc' ? -1 : 1;
    if (sort) found.sort((a, b) => way * (a.minutes - b.minutes));
    // slice stops at the end of the array, so offset 240 with limit 50 returns ten of 250 rows.
    // pageToken carries the number of matches before slicing.
    return { items: found.slice(offset, offset + limit), pageToken: found.length };
  }
}
