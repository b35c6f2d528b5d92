/*
 * Leads the user through an import, with `step` deciding which of the three stages is current.
 * `submit` asks the uploader for its rows once a default role is chosen, and `startImport` sends
 * them and follows the progress. Both success and failure end in the summary, while cancelling
 * returns to the setup. The summary is computed from the progress, the sent rows and the rows
 * removed in the uploader, and may still ask what to do with missing people.
 */
import { Component, DestroyRef, computed, inject, signal, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import type { Subscription } from 'rxjs';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlAutofocusDirective } from '#ui/autofocus/sl-autofocus-directive.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { failureReason } from '#ui/failure/failure-reason.ts';
import { FileInputAccept } from '#ui/file-input/file-input-options.ts';
import { SlFileInputComponent } from '#ui/file-input/sl-file-input-component.ts';
import { ListUploadState } from '#ui/list-uploader/list-upload-state.ts';
import type { ListUploaderField, UploadRow } from '#ui/list-uploader/upload-fields.ts';
import { ListUploaderSummaryComponent } from '#ui/list-uploader/list-uploader-summary-component.ts';
import { XlsListUploaderComponent } from '#ui/list-uploader/xls-list-uploader-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { PEOPLE_LINK } from '../people-route.ts';
import { ArchiveSummaryComponent } from './archive-summary-component.ts';
import { ImportPeopleMessages } from './import-people-messages.ts';
import { PEOPLE_IMPORT_FIELDS, checkPeopleRows, isParent } from './people-import-rows.ts';
import {
  NO_PROGRESS,
  type PeopleImportListState,
  PeopleImportService,
} from './people-import-service.ts';
import { toImportSummary } from './to-import-summary.ts';
import { UpdatePeopleAdditionalFormFieldsComponent } from './update-people-additional-form-fields-component.ts';

/**
 * Imports people from a spreadsheet in three steps: the file with its options, the upload, and the
 * result.
 */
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
export class PeopleImportOverlayComponent {
  private readonly importService = inject(PeopleImportService);
  private readonly overlay = inject(ModalOverlayRef);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly failures = inject(FailureService);
  /**
   * Undefined while the uploader isn't rendered, so each use has to allow for that.
   */
  private readonly uploader = viewChild(XlsListUploaderComponent);
  private readonly optionsForm = viewChild(UpdatePeopleAdditionalFormFieldsComponent);

  protected readonly messages = ImportPeopleMessages;
  protected readonly steps = ListUploadState;
  protected readonly accept = FileInputAccept.SPREADSHEET;
  protected readonly fields = PEOPLE_IMPORT_FIELDS;

  protected readonly step = signal<ListUploadState>(ListUploadState.SETUP);
  protected readonly files = signal<readonly File[]>([]);
  protected readonly options = signal<PeopleImportListState>({
    defaultRole: '',
    updateOrSkip: 'skip',
    sendPinEmails: false,
    archiveUsers: false,
  });
  /**
   * A computed value of its own, so that toggling another option doesn't give `checkRows` a new
   * function. Only a different role does.
   */
  private readonly defaultRole = computed(() => this.options().defaultRole);
  /**
   * Returns a function with the role bound to it, because the role decides how rows that name none
   * are checked.
   */
  protected readonly checkRows = computed(() => {
    const defaultRole = this.defaultRole();
    return (rows: readonly UploadRow[]) => checkPeopleRows(rows, defaultRole);
  });
  protected readonly isSubmitted = signal(false);
  protected readonly columns = signal<readonly (ListUploaderField | undefined)[]>([]);
  /**
   * A column without a field gets an empty header instead of being dropped, so that headers and
   * columns keep the same positions.
   */
  protected readonly headers = computed(() => this.columns().map(field => field?.name ?? ''));
  protected readonly firstRowHeaders = signal(false);

  private upload: Subscription | undefined;
  protected readonly rows = signal<readonly UploadRow[]>([]);
  protected readonly progress = signal(NO_PROGRESS);
  protected readonly failure = signal<string | undefined>(undefined);
  protected readonly summary = computed(() =>
    toImportSummary(this.progress(), this.rows(), this.uploader()?.removedRows() ?? []),
  );
  /** The number of archived people, once the user has decided about them. */
  protected readonly archived = signal<number | undefined>(undefined);
  /**
   * True if somebody was added without a PIN email and may have an address. `withoutEmail` counts
   * people whose address belongs to somebody else: with 10 addresses in the rows and 10 such
   * people, nobody is left to invite, but with 9 there is.
   */
  protected readonly lacksInvitations = computed(
    () =>
      !this.options().sendPinEmails &&
      this.progress().created > 0 &&
      this.rows().filter(({ email }) => email).length > this.progress().withoutEmail,
  );
  /**
   * Compared with `undefined` because 0 is a decision too: the user may keep everybody.
   */
  protected readonly isArchiveOpen = computed(
    () => this.summary().toArchive.length > 0 && this.archived() === undefined,
  );

  /**
   * Before a file is chosen there is nothing to lose. After that, the import counts as finished
   * only in the summary, without a failure, and with the question about archiving settled.
   */
  protected readonly isUnfinished = computed(
    () =>
      this.files().length > 0 &&
      (this.step() !== ListUploadState.SUMMARY || !!this.failure() || this.isArchiveOpen()),
  );

  /**
   * Ends a running upload's subscription if the overlay is destroyed in the middle of it.
   */
  constructor() {
    inject(DestroyRef).onDestroy(() => this.upload?.unsubscribe());
  }

  /**
   * Without a default role, nothing is submitted, and the focus moves to the field that is
   * missing.
   */
  protected submit(): void {
    this.isSubmitted.set(true);
    if (this.options().defaultRole) void this.uploader()?.triggerSubmit();
    else this.optionsForm()?.focusRole();
  }

  protected startImport(rows: readonly UploadRow[]): void {
    this.rows.set(rows);
    // Progress and failure of an earlier attempt are cleared before the step changes, so that they
    // don't show up during the new upload.
    this.progress.set(NO_PROGRESS);
    this.failure.set(undefined);
    this.step.set(ListUploadState.UPLOADING);
    const { defaultRole } = this.options();
    // One row with a student ID is enough, unless it belongs to a parent. If only parents have a
    // student ID in the file, this is false. The default role is needed for rows that name no
    // role.
    const useStudentIdAsId = rows.some(one => one.studentId && !isParent(one.role, defaultRole));
    const options = { ...this.options(), useStudentIdAsId };
    this.upload = this.importService.uploadList(options, rows).subscribe({
      next: progress => this.progress.set(progress),
      complete: () => this.step.set(ListUploadState.SUMMARY),
      // An observable that fails doesn't complete, so the step to the summary has to be taken here
      // as well. The progress made so far is kept.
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
    // Unsubscribing first makes sure that a late completion can't move the user from the setup to
    // the summary.
    this.upload?.unsubscribe();
    this.step.set(ListUploadState.SETUP);
    this.snackBar.default(ImportPeopleMessages.CANCELLED);
  }

  /** Shows the people who can still be invited. */
  protected openPeople(): void {
    // The value is the one that `STATUSES` uses for people who haven't registered.
    void this.router.navigate(PEOPLE_LINK, { queryParams: { status: 'unregistered' } });
  }

  protected close(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }
}
