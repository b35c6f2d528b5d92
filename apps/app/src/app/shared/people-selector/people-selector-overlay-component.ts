/*
 * Connects the search, the results table and the buttons of the selector screen. `OpenForm` and
 * `Submitter` are provided by the component itself, so each opened screen starts with its own
 * selection and submission state. Submitting hands the people of the form's selection to the
 * submitter, exporting hands the form's sorted rows to the table export, and leaving goes through
 * `PeopleSelectorService`, which navigates.
 */
import { Component, computed, inject } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlChipComponent } from '#ui/chip/sl-chip-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import type { OverlayContent } from '#app/shell/overlay/overlay-content.ts';
import { protectChanges } from '#ui/leave/protect-changes.ts';
import { injectExport } from './inject-export.ts';
import { PeopleSelectorOverlayMessages } from './people-selector-messages.ts';
import { PeopleSelectorService } from './people-selector-service.ts';
import { PeopleSelectorSearchComponent } from './search/people-selector-search-component.ts';
import { OpenForm } from './state/open-form.ts';
import { Submitter } from './state/submitter.ts';
import { injectColumns } from './table/inject-columns.ts';
import { PeopleSelectorTableComponent } from './table/people-selector-table-component.ts';

/** The screen on which the user finds and chooses people for a form's action. */
@Component({
  selector: 'sl-people-selector',
  imports: [
    PeopleSelectorSearchComponent,
    PeopleSelectorTableComponent,
    SlBtnComponent,
    SlChipComponent,
    SlOverlayPrimaryComponent,
  ],
  providers: [OpenForm, Submitter],
  templateUrl: './people-selector-overlay-component.html',
  styleUrl: './people-selector-overlay-component.css',
})
export class PeopleSelectorOverlayComponent implements OverlayContent {
  private readonly selector = inject(PeopleSelectorService);
  private readonly columns = injectColumns();
  protected readonly form = inject(OpenForm);
  protected readonly submitter = inject(Submitter);
  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly saveTable = injectExport();
  protected readonly messages = PeopleSelectorOverlayMessages;

  /**
   * A read-only form can't be submitted even if `preSelection` has filled its selection.
   */
  protected readonly canSubmit = computed(
    () => !this.form.isReadOnly() && this.form.selection.size() > 0,
  );
  /**
   * The page's own text decides whether there is a second action at all. The caller's label for
   * this path only replaces the wording, so it has no effect on a page without a default label.
   */
  protected readonly secondaryActionLabel = computed(() => {
    const { path, text } = this.form.activePage();
    const wanted = this.form.pageData.pages?.[path]?.secondaryActionLabel;
    return text.secondaryActionLabel && (wanted ?? text.secondaryActionLabel);
  });

  constructor() {
    // If the form closes the selector while it submits, the selection isn't lost.
    protectChanges(() => !this.submitter.submission() && this.form.hasNewSelection());
  }

  async onOverlayClose(): Promise<boolean> {
    await this.selector.close();
    return true;
  }

  /**
   * Once something was updated, this leaves as closing does, for the caller's `originUrl` or the
   * page beneath. Otherwise it returns to the URL from which the selector was opened.
   */
  protected back(): Promise<void> {
    return this.submitter.updated ? this.selector.close() : this.selector.back();
  }

  protected async submit(isSecondaryAction: boolean): Promise<void> {
    await this.submitter.submit(this.form.selection.people(), { isSecondaryAction });
  }

  /**
   * Headers and cells are both mapped from one `columns` array, so they stay aligned. Without an
   * export function nothing happens, and the result isn't awaited.
   */
  protected exportData(): void {
    const columns = this.columns();
    const people = this.form.sorted();
    void this.saveTable?.(
      columns.map(({ header }) => header),
      people.map(person => columns.map(({ key }) => person[key])),
      this.form.title,
    );
  }
}
