import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  type ElementRef,
  afterRenderEffect,
  computed,
  inject,
  linkedSignal,
  untracked,
  viewChild,
} from '@angular/core';
import { announceResults } from '#ui/announce/announce-results.ts';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { revealGradually } from '#ui/list/reveal-gradually.ts';
import { SlFailureComponent } from '#ui/load-status/sl-failure-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { type PageEvent, pageOf } from '#ui/paginator/page-of.ts';
import { SlPaginatorComponent } from '#ui/paginator/sl-paginator-component.ts';
import { statusTagColor } from '#ui/report/status-tag-color.ts';
import { SlSortHeaderComponent } from '#ui/sort/sl-sort-header-component.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { PeopleSelectorTableMessages } from '../people-selector-messages.ts';
import type { PeopleSelectorPerson } from '../people-selector-person.ts';
import { OpenForm } from '../state/open-form.ts';
import { injectShowStudentId } from '#app/shared/people-data/inject-show-student-id.ts';
import { injectColumns } from './inject-columns.ts';
import { SelectedPeopleComponent } from './selected-people-component.ts';
import { FIRST_PAGE, PAGE_SIZES } from './table-rows.ts';

/** The people whom the search found. Choosing one moves them to the block of selected people. */
@Component({
  selector: 'sl-ps-table',
  imports: [
    FormCheckboxComponent,
    NgTemplateOutlet,
    SelectedPeopleComponent,
    SlAvatarComponent,
    SlEmptyStateComponent,
    SlFailureComponent,
    SlPaginatorComponent,
    SlSortHeaderComponent,
    SlSpinnerComponent,
    SlTagComponent,
    SystemAlertComponent,
  ],
  templateUrl: './people-selector-table-component.html',
  styleUrls: ['./people-table.css', './people-selector-table-component.css'],
})
export class PeopleSelectorTableComponent {
  private readonly scroller = viewChild<ElementRef<HTMLElement>>('scroller');
  protected readonly form = inject(OpenForm);
  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly columns = injectColumns();
  protected readonly showStudentId = injectShowStudentId();
  protected readonly messages = PeopleSelectorTableMessages;
  protected readonly pageSizes = PAGE_SIZES;
  protected readonly statusTagColor = statusTagColor;

  /**
   * People chosen with the pointer leave a gap until the pointer leaves the list, so that no row
   * moves under it.
   */
  protected readonly gaps = linkedSignal<unknown, ReadonlySet<PeopleSelectorPerson>>({
    source: this.form.sorted,
    computation: () => new Set(),
  });
  protected readonly rows = computed(() => {
    const [selected, gaps] = [this.form.selection.byHash(), this.gaps()];
    return this.form
      .sorted()
      .filter(person => !selected.has(person.personHash) || gaps.has(person));
  });
  protected readonly page = linkedSignal<unknown, PageEvent>({
    source: this.form.sorted,
    computation: (_, before) => ({ ...(before?.value ?? FIRST_PAGE), pageIndex: 0 }),
  });
  private readonly pageRows = computed(() => pageOf(this.rows(), this.page()));
  protected readonly shown = revealGradually(this.pageRows, 8, this.page);
  protected readonly isDrawing = computed(() => this.shown().length < this.pageRows().length);
  protected readonly isAnyLeft = computed(() =>
    this.rows().some(person => !person.disabled && !this.form.selection.isSelected(person)),
  );
  protected readonly paginator = viewChild(SlPaginatorComponent);
  protected isPointerInside = false;

  constructor() {
    announceResults(() => {
      const { filters, found, searchResults } = this.form;
      const status = searchResults.status();
      found();
      return {
        filter: filters(),
        count: status === 'idle' ? undefined : untracked(this.rows).length,
        isPending: status === 'loading' || status === 'failed',
      };
    });
    afterRenderEffect(() => {
      this.page();
      const scroller = this.scroller()?.nativeElement;
      if (scroller) scroller.scrollTop = 0;
    });
  }

  protected canSelect({ disabled }: PeopleSelectorPerson): boolean {
    return !disabled && !this.form.isReadOnly() && !this.form.selection.isFull();
  }

  protected select(person: PeopleSelectorPerson, row: HTMLElement): void {
    if (!this.canSelect(person)) return;
    // The row is about to disappear, and the focus with it, so move the focus first.
    if (row.contains(document.activeElement)) {
      const boxes = [...row.parentElement!.querySelectorAll('input')];
      const index = boxes.findIndex(box => row.contains(box));
      (boxes[index + 1] ?? boxes[index - 1])?.focus({ preventScroll: true });
    }
    if (this.isPointerInside) this.gaps.update(gaps => new Set(gaps).add(person));
    this.form.selection.select([person]);
  }

  protected closeGaps(): void {
    this.isPointerInside = false;
    if (this.gaps().size) this.gaps.set(new Set());
  }

  protected masterToggle(): void {
    this.gaps.set(new Set());
    if (this.isAnyLeft()) this.form.selection.select(this.rows());
    else this.form.selection.clear();
  }
}
