import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlChipComponent } from '#ui/chip/sl-chip-component.ts';
import { SlPaginatorComponent } from '#ui/paginator/sl-paginator-component.ts';
import { type PageEvent, pageOf } from '#ui/paginator/page-of.ts';
import { PeopleSelectorTableMessages } from '../people-selector-messages.ts';
import { OpenForm } from '../state/open-form.ts';
import { injectShowStudentId } from '#app/shared/people-data/inject-show-student-id.ts';
import { FIRST_PAGE, PAGE_SIZES } from './table-rows.ts';

/** The chosen people, the latest first. A press removes a person. */
@Component({
  selector: 'sl-ps-selected',
  imports: [SlBtnComponent, SlChipComponent, SlPaginatorComponent],
  template: `
    <header>
      <span role="status">{{ messages.SELECTED(form.selection.size()) }}</span>
      @if (!form.isReadOnly() && form.selection.size()) {
        <sl-btn variant="text" size="small" [canGrow]="false" (pressed)="form.selection.clear()">
          {{ messages.CLEAR_SELECTION }}
        </sl-btn>
      }
    </header>
    <div class="chips">
      @for (person of shown(); track person.personHash) {
        <sl-chip
          iconRight="close-thin"
          [disabled]="form.isReadOnly()"
          (pressed)="form.selection.deselect([person.personHash])"
        >
          <span class="visually-hidden">{{ messages.DESELECT }}</span>
          {{ person.displayName }}
          @if (showStudentId()) {
            <span class="id">{{ person.studentId }}</span>
          }
        </sl-chip>
      } @empty {
        <p class="hint">{{ messages.NOBODY_SELECTED }}</p>
      }
    </div>
    @if (form.selection.size() - pendingCount() > pageSizes[0]) {
      <sl-paginator
        [length]="form.selection.size()"
        [pageSizeOptions]="pageSizes"
        [pageIndex]="page().pageIndex"
        [pageSize]="page().pageSize"
        (page)="page.set($event)"
      />
    }
  `,
  styleUrl: './selected-people-component.css',
})
export class SelectedPeopleComponent {
  /**
   * How many people were chosen while the pointer is still over the results. The block must not
   * grow for them yet.
   */
  readonly pendingCount = input(0);

  protected readonly form = inject(OpenForm);
  protected readonly showStudentId = injectShowStudentId();
  protected readonly messages = PeopleSelectorTableMessages;
  protected readonly pageSizes = PAGE_SIZES;

  private readonly isEmpty = computed(() => !this.form.selection.size());
  /** A new selection starts on the first page. */
  protected readonly page = linkedSignal<boolean, PageEvent>({
    source: this.isEmpty,
    computation: (_, before) => ({ ...(before?.value ?? FIRST_PAGE), pageIndex: 0 }),
  });
  protected readonly shown = computed(() =>
    pageOf(this.form.selection.people().toReversed(), this.page()),
  );
}
