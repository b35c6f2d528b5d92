import { Component, DestroyRef, computed, inject, signal, viewChild } from '@angular/core';
import type { Subscription } from 'rxjs';
import { SystemAlertComponent, SystemAlertSnackBarService } from '#ui/alert';
import { SlAutofocusDirective } from '#ui/autofocus';
import { SlBtnComponent } from '#ui/button';
import { FailureService, failureReason } from '#ui/failure';
import { FileInputAccept, SlFileInputComponent } from '#ui/file-input';
import {
  ListUploadState,
  type ListUploaderField,
  ListUploaderSummaryComponent,
  type UploadRow,
  XlsListUploaderComponent,
} from '#ui/list-uploader';
import { ModalOverlayActionType, ModalOverlayRef, SlOverlayPrimaryComponent } from '#ui/overlay';
import type { PreventsNavigation } from '#app/core/leave-page';
import { ArchiveSummaryComponent } from './archive-summary-component.ts';
import { ImportPeopleMessages } from './import-people-messages.ts';
import { PEOPLE_IMPORT_FIELDS, checkPeopleRows } from './people-import-rows.ts';
import {
  NO_PROGRESS,
  type PeopleImportListState,
  PeopleImportService,
} from './people-import-service.ts';
import { toImportSummary } from './to-import-summary.ts';
import { UpdatePeopleAdditionalFormFieldsComponent } from './update-people-additional-form-fields-component.ts';

/** Leads from a spreadsheet to its people: the file and the options, the upload, what came of it. */
@Component({
  selector: 'sl-people-import-overlay',
  imports: [
    ArchiveSummaryComponent,
    ListUploaderSummaryComponent,
    SlAutofocusDirective,
    SlBtnComponent,
    SlFileInputComponent,
    SlOverlayPrimaryComponent,
    SystemAlertComponent,
    UpdatePeopleAdditionalFormFieldsComponent,
    XlsListUploaderComponent,
  ],
  templateUrl: './people-import-overlay-component.html',
  styleUrl: './people-import-overlay-component.css',
})
export class PeopleImportOverlayComponent implements PreventsNavigation {
  private readonly importService = inject(PeopleImportService);
  private readonly overlay = inject(ModalOverlayRef);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly failures = inject(FailureService);
  private readonly uploader = viewChild(XlsListUploaderComponent);
  private readonly optionsForm = viewChild(UpdatePeopleAdditionalFormFieldsComponent);

  protected readonly messages = ImportPeopleMessages;
  protected readonly steps = ListUploadState;
  protected readonly accept = FileInputAccept.SPREADSHEET;
  protected readonly fields = PEOPLE_IMPORT_FIELDS;
  protected readonly checkRows = checkPeopleRows;

  protected readonly step = signal<ListUploadState>(ListUploadState.SETUP);
  protected readonly files = signal<readonly File[]>([]);
  protected readonly options = signal<PeopleImportListState>({
    defaultRole: '',
    updateOrSkip: 'skip',
    sendPinEmails: false,
    archiveUsers: false,
  });
  protected readonly isSubmitted = signal(false);
  protected readonly columns = signal<readonly (ListUploaderField | undefined)[]>([]);
  protected readonly headers = computed(() => this.columns().map(field => field?.name ?? ''));
  protected readonly firstRowHeaders = signal(false);

  private upload: Subscription | undefined;
  protected readonly rows = signal<readonly UploadRow[]>([]);
  protected readonly progress = signal(NO_PROGRESS);
  protected readonly failure = signal<string | undefined>(undefined);
  protected readonly summary = computed(() =>
    toImportSummary(this.progress(), this.rows(), this.uploader()?.removedRows() ?? []),
  );
  /** How many were archived, once that is decided. */
  protected readonly archived = signal<number | undefined>(undefined);
  protected readonly isArchiveOpen = computed(
    () => this.summary().toArchive.length > 0 && this.archived() === undefined,
  );

  constructor() {
    inject(DestroyRef).onDestroy(() => this.upload?.unsubscribe());
  }

  preventNavigation(): string | undefined {
    const isFinished =
      this.step() === ListUploadState.SUMMARY && !this.failure() && !this.isArchiveOpen();
    return this.files().length && !isFinished ? ImportPeopleMessages.LEAVE : undefined;
  }

  protected submit(): void {
    this.isSubmitted.set(true);
    if (this.options().defaultRole) void this.uploader()?.triggerSubmit();
    else this.optionsForm()?.focusRole();
  }

  protected startImport(rows: readonly UploadRow[]): void {
    this.rows.set(rows);
    this.progress.set(NO_PROGRESS);
    this.failure.set(undefined);
    this.step.set(ListUploadState.UPLOADING);
    const options = { ...this.options(), useStudentIdAsId: !rows.some(({ email }) => email) };
    this.upload = this.importService.uploadList(options, rows).subscribe({
      next: progress => this.progress.set(progress),
      complete: () => this.step.set(ListUploadState.SUMMARY),
      error: (error: Error) => {
        this.failures.report(error);
        this.failure.set(
          ImportPeopleMessages.FILE_PARSE_ERROR_MSG + (failureReason(error) ?? error.message),
        );
        this.step.set(ListUploadState.SUMMARY);
      },
    });
  }

  protected onUploadCancelled(): void {
    this.upload?.unsubscribe();
    this.step.set(ListUploadState.SETUP);
    this.snackBar.default(ImportPeopleMessages.CANCELLED);
  }

  protected close(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }
}
