import { DatePipe, DecimalPipe } from '@angular/common';
import { Component, computed, input, model, signal } from '@angular/core';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import type { SisTerm } from '#generated/term';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { SlSortHeaderComponent, type Sort } from '#ui/sort/sl-sort-header-component.ts';
import { sortRows } from '#ui/sort/sort-rows.ts';
import { ClassRostersMessages } from './class-rosters-messages.ts';
import { createCheckAll } from './create-check-all.ts';

const COLUMNS = [
  { key: 'title', header: ClassRostersMessages.COLUMN_TERM },
  { key: 'startDate', header: ClassRostersMessages.COLUMN_START },
  { key: 'endDate', header: ClassRostersMessages.COLUMN_END },
] as const;

/** Selects terms from those that the SIS provides. */
@Component({
  selector: 'sl-sis-terms',
  imports: [DatePipe, DecimalPipe, FormCheckboxComponent, SlSortHeaderComponent],
  template: `
    <h2>
      {{ texts.TERMS }}
      <small aria-live="polite">{{ texts.SELECTED }} {{ chosen().length | number }}</small>
    </h2>
    <div class="sl-table-card">
      <table class="sl-table">
        <thead>
          <tr>
            <th class="select">
              <sl-form-checkbox
                [label]="texts.ALL_TERMS"
                [checked]="choice.isAll()"
                [indeterminate]="choice.isSome()"
                (checkedChange)="choice.toggleAll()"
              />
            </th>
            @for (column of columns; track column.key) {
              <th [slSortHeader]="column.key" [(sort)]="sort">{{ column.header }}</th>
            }
          </tr>
        </thead>
        <tbody>
          @for (row of rows(); track row.sourcedId) {
            <tr>
              <td>
                <sl-form-checkbox
                  [label]="row.title"
                  [checked]="chosen().includes(row.sourcedId)"
                  (checkedChange)="choice.toggle(row.sourcedId)"
                />
              </td>
              <td>{{ row.title }}</td>
              <td>{{ (row.startDate | date) ?? '—' }}</td>
              <td>{{ (row.endDate | date) ?? '—' }}</td>
            </tr>
          }
        </tbody>
      </table>
    </div>
  `,
  styles: `
    h2 {
      margin: 0 0 0.75rem;
      font: var(--sl-type-header-xs);
    }
    small {
      margin-left: 0.5rem;
      color: var(--sl-text-muted);
      font: var(--sl-type-body-xs);
    }
    .select {
      width: 3rem;
    }
  `,
})
export class SisTermsComponent {
  readonly terms = input.required<readonly SisTerm[]>();
  /** The `sourcedId` of each selected term. */
  readonly chosen = model.required<readonly string[]>();

  protected readonly texts = ClassRostersMessages;
  protected readonly columns = COLUMNS;
  protected readonly choice = createCheckAll(
    () => this.terms().map(({ sourcedId }) => sourcedId),
    this.chosen,
  );
  protected readonly sort = signal<Sort | undefined>(undefined);
  protected readonly rows = computed(() =>
    sortRows(
      this.terms().map(({ sourcedId, title, startDate, endDate }) => ({
        sourcedId,
        title,
        startDate: startDate && fromDateTime(startDate),
        endDate: endDate && fromDateTime(endDate),
      })),
      this.sort(),
    ),
  );
}
