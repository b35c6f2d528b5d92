/*
 * Turns what the user types, uploads or scans into filters or submissions on the open form. Typed
 * text runs through `type` and `applyKeywords`, at once on a list and after a pause elsewhere,
 * while `uploadFile` replaces the filters with the rows of a file. Scans go to a `ScanHandler`
 * that this component provides, so the barcode field inside it uses the same queue. After a page
 * change or a submission the text is emptied, and the keyword field gets the focus back unless
 * barcode mode or a phone prevents it.
 */
import { Component, computed, inject, linkedSignal, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Subject, debounceTime, skip } from 'rxjs';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import type { SearchTool } from '../people-selector-form.ts';
import type { PeopleSelectorPerson } from '../people-selector-person.ts';
import { PeopleSelectorSearchMessages } from '../people-selector-messages.ts';
import { PeopleSelectorService } from '../people-selector-service.ts';
import { injectSeesRecords } from '../state/inject-sees-records.ts';
import { OpenForm } from '../state/open-form.ts';
import { NO_FILTERS, type PeopleSelectorFilterState } from '../state/people-selector-filters.ts';
import { Submitter } from '../state/submitter.ts';
import { BarcodeFieldComponent } from './barcode-field-component.ts';
import { findMissingRows } from './find-missing-rows.ts';
import { findSharedNames } from './find-shared-names.ts';
import { ACCEPTED_FILE_TYPES, injectReadPeopleFile } from './read-people-file.ts';
import { ScanHandler } from './scan-handler.ts';
import { SearchFiltersComponent } from './search-filters-component.ts';

/**
 * Milliseconds without a keystroke before the keywords are applied.
 */
const TYPING_PAUSE = 500;

/** What the user must know about the rows of a file. */
interface FileNotes {
  readonly notFound: readonly string[];
  readonly sharedNames: readonly string[];
}

interface Search {
  /**
   * Compared by reference in `fileNotes`, so a new array counts as a new file even if its rows are
   * equal.
   */
  readonly rows: PeopleSelectorFilterState['fileUploadedPeople'];
  /** Undefined while the search runs. */
  readonly people: readonly PeopleSelectorPerson[] | undefined;
}

/** The ways to find people: by keywords, filters, a file, a hand scanner or the camera. */
@Component({
  selector: 'sl-ps-search',
  imports: [
    BarcodeFieldComponent,
    FormTextInputComponent,
    SearchFiltersComponent,
    SlBtnComponent,
    SystemAlertComponent,
  ],
  providers: [ScanHandler],
  templateUrl: './people-selector-search-component.html',
  styleUrl: './people-selector-search-component.css',
})
export class PeopleSelectorSearchComponent {
  private readonly readPeopleFile = injectReadPeopleFile();
  private readonly seesRecords = injectSeesRecords();
  private readonly submitter = inject(Submitter);
  /**
   * A view query doesn't look inside child components, so the input of the barcode field is not
   * found here. The result is undefined while no keyword field is rendered, hence the optional
   * calls to `focus`.
   */
  private readonly keywordField = viewChild(FormTextInputComponent);
  protected readonly form = inject(OpenForm);
  protected readonly scans = inject(ScanHandler);
  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly messages = PeopleSelectorSearchMessages;
  protected readonly acceptedFileTypes = ACCEPTED_FILE_TYPES.join();

  private readonly typing = new Subject<void>();
  /**
   * Falls back to an empty text whenever the active page changes, but can be written to in
   * between.
   */
  protected readonly text = linkedSignal({ source: this.form.activePage, computation: () => '' });
  protected readonly isBarcodeMode = signal(false);
  /**
   * A page that leaves `filters` undefined has them; only an empty array takes them away.
   */
  protected readonly hasFilters = computed(
    () => !this.form.isList() && this.form.activePage().filters?.length !== 0,
  );
  /**
   * The rows of the file that found nobody, and those that found several. They are found out once
   * for each file, because people may leave the results when something is done with them.
   */
  protected readonly fileNotes = linkedSignal<Search, FileNotes | undefined>({
    source: () => ({
      rows: this.form.filters().fileUploadedPeople,
      people: this.form.searchResults.status() === 'loaded' ? this.form.found() : undefined,
    }),
    // The first loaded result settles the notes for an array of rows. If one of three uploaded
    // rows finds nobody, `notFound` holds that row, and later results for the same array return
    // the old notes unchanged. Until there are people the value is undefined, so the next change
    // computes again.
    computation: ({ rows, people }, before) => {
      if (before?.value && before.source.rows === rows) return before.value;
      return (
        people && {
          notFound: findMissingRows(rows, people),
          sharedNames: findSharedNames(rows, people),
        }
      );
    },
  });

  constructor() {
    // `toObservable` also emits the page that is active at the start. `skip(1)` drops it, so only
    // later changes move the focus.
    toObservable(this.form.activePage)
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => this.focusKeywords());
    // The text is read when the pause ends, not when the key was pressed, so a text that was
    // cleared meanwhile is not searched for.
    this.typing
      .pipe(debounceTime(TYPING_PAUSE), takeUntilDestroyed())
      .subscribe(() => this.applyKeywords());
    inject(PeopleSelectorService)
      .eventWhen('submitted')
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.prepareNextSearch());
  }

  /** A scan submits a person at once, so pages that can't submit don't offer scanning. */
  protected offers(tool: SearchTool): boolean {
    const { searchTools, submitFn, findByStudentId } = this.form.activePage();
    // A page with a `submitFn` and `searchTools: ['file']` could scan for a user who sees records,
    // but the last line still refuses it. Without `searchTools`, whatever is possible is offered.
    // Users who don't see records get files only on a list, and scanning only where the page
    // brings its own `findByStudentId`.
    const isPossible =
      tool === 'file'
        ? this.seesRecords || this.form.isList()
        : (this.seesRecords || !!findByStudentId) && !!submitFn && !this.form.isReadOnly();
    return isPossible && (searchTools?.includes(tool) ?? true);
  }

  protected type(text: string): void {
    this.text.set(text);
    if (this.form.isList()) this.applyKeywords();
    else this.typing.next();
  }

  protected applyKeywords(): void {
    // " Ann " becomes "ann", so an added space or a capital letter doesn't apply the same keywords
    // again.
    const keywords = this.text().trim().toLowerCase();
    if (keywords !== this.form.filters().keywords) this.form.applyFilters({ keywords });
  }

  protected toggleBarCode(): void {
    this.isBarcodeMode.update(isOn => !isOn);
    if (!this.isBarcodeMode()) this.keywordField()?.focus();
  }

  protected async uploadFile(input: HTMLInputElement): Promise<void> {
    const file = input.files?.[0];
    // Otherwise the same file could not be chosen again.
    input.value = '';
    // Undefined if no file was chosen, and empty after a refused file type or a cancelled dialog.
    // In these cases the current filters stay as they are.
    const fileUploadedPeople = file && (await this.readPeopleFile(file));
    if (!fileUploadedPeople?.length) return;
    this.text.set('');
    // The other filters are hidden while a file is searched for.
    this.form.applyFilters({ ...NO_FILTERS, fileUploadedPeople, fileName: file!.name });
  }

  protected clearFile(): void {
    this.form.applyFilters({ fileUploadedPeople: [], fileName: '' });
  }

  private async prepareNextSearch(): Promise<void> {
    // Empties the field without calling `applyKeywords`, so this step alone changes no filter.
    this.text.set('');
    await this.submitter.whenIdle();
    this.focusKeywords();
  }

  private focusKeywords(): void {
    // On phones the keyboard would cover the list.
    if (!this.isBarcodeMode() && !this.isMobileView()) this.keywordField()?.focus();
  }
}
