/*
 * Turns a table header cell into a button with three sort states. The `sort` model holds the one
 * sorted column, and headers can share it: each compares its own key with the active one, and its
 * icon, highlight and `aria-sort` follow from the result. A click writes a new sort to the model.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, booleanAttribute, computed, input, model } from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';

/** The column by which a table is sorted. */
export interface Sort {
  /**
   * The `slSortHeader` of the sorted column, which `sortRows` passes to `valueOf`.
   */
  readonly active: string;
  readonly direction: 'asc' | 'desc';
}

/**
 * A table header that sorts by its column: first ascending, then descending, then not at all. In
 * narrow columns, `--sl-sort-hint: none` shows the arrow only in the sorted one.
 */
@Component({
  selector: 'th[slSortHeader]',
  imports: [NgTemplateOutlet, SlIconComponent],
  template: `
    @if (sortable()) {
      <button type="button" [class.active]="direction()" (click)="toggle()">
        <ng-container [ngTemplateOutlet]="content" />
        <sl-icon [iconName]="icons[direction() ?? 'none']" />
      </button>
    } @else {
      <ng-container [ngTemplateOutlet]="content" />
    }
    <ng-template #content><ng-content /></ng-template>
  `,
  styles: `
    button {
      --sl-icon-size: 14px;
      display: inline-flex;
      align-items: center;
      gap: 0.25rem;
    }
    @media (pointer: coarse) {
      button {
        min-width: 2.75rem;
        min-height: 2.75rem;
      }
    }
    .active {
      color: var(--sl-text);
    }
    button:not(.active) sl-icon {
      display: var(--sl-sort-hint);
    }
  `,
  host: { '[attr.aria-sort]': 'ariaSort()' },
})
export class SlSortHeaderComponent {
  /** The column's key. */
  readonly slSortHeader = input.required<string>();
  /**
   * Both cases render the same `ng-template`, because Angular projects content into one place
   * only.
   */
  readonly sortable = input(true, { transform: booleanAttribute });
  /**
   * Undefined means unsorted; `sortRows` then returns the rows as they are.
   */
  readonly sort = model<Sort>();

  protected readonly icons = {
    asc: 'sl-chevron-up',
    desc: 'sl-chevron-down',
    none: 'sorla-switcher',
  };
  /**
   * With `{ active: 'name', direction: 'asc' }`, the header 'name' gets 'asc' and the header 'age'
   * gets undefined.
   */
  protected readonly direction = computed(() => {
    const sort = this.sort();
    return sort?.active === this.slSortHeader() ? sort.direction : undefined;
  });
  /**
   * Undefined removes the attribute from a column that is not sorted.
   */
  protected readonly ariaSort = computed(() => {
    const direction = this.direction();
    return direction && (direction === 'asc' ? 'ascending' : 'descending');
  });

  /**
   * A sort by another column counts as no direction here, so the first click on a column starts
   * with 'asc'. Each step sets a new object, because the signal would not notice a change inside
   * the old one.
   */
  protected toggle(): void {
    const active = this.slSortHeader();
    const direction = this.direction();
    if (!direction) this.sort.set({ active, direction: 'asc' });
    else this.sort.set(direction === 'asc' ? { active, direction: 'desc' } : undefined);
  }
}
