import { DialogRef } from '@angular/cdk/dialog';
import {
  Component,
  DestroyRef,
  type ElementRef,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  resource,
  viewChild,
} from '@angular/core';
import { outputFromObservable, toObservable } from '@angular/core/rxjs-interop';
import { eachInSteps } from '#domain/steps/each-in-steps.ts';
import { readSpreadsheet } from '#platform/file/read-spreadsheet.ts';
import { SystemAlertComponent } from '../alert/system-alert-component.ts';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { FormCheckboxComponent } from '../checkbox/form-checkbox-component.ts';
import { LayerTitleDirective } from '../layer/layer-title-directive.ts';
import { OverlayHost } from '../layer/overlay-host.ts';
import { SlFailureComponent } from '../load-status/sl-failure-component.ts';
import { SlSpinnerComponent } from '../spinner/sl-spinner-component.ts';
import { type CheckedRows, type RowRules, checkRows } from './check-rows.ts';
import { toRecordError } from './inject-error-download.ts';
import { ListUploaderMessages, UploadErrorMessages } from './list-uploader-messages.ts';
import { chooseColumn, guessColumns, skipHeadings, toLines, toUploadRow } from './map-columns.ts';
import {
  ResolveUploadErrorsDialogComponent,
  type ResolveUploadErrorsDialogData,
  type ResolveUploadErrorsResult,
} from './resolve-upload-errors-dialog-component.ts';
import type { ListUploaderField, UploadErrorRow, UploadRow } from './upload-fields.ts';
import { UploadPreviewComponent } from './upload-preview-component.ts';

interface CheckSource {
  /** Changes with the file, so that another file starts without a result. */
  readonly file: unknown;
  readonly result: CheckedRows | undefined;
}

/**
 * Shows a spreadsheet, asks which fields its columns contain, and emits its rows once all of them
 * are valid.
 */
@Component({
  selector: 'sl-xls-list-uploader',
  imports: [
    FormCheckboxComponent,
    LayerTitleDirective,
    SlBtnComponent,
    SlFailureComponent,
    SlSpinnerComponent,
    SystemAlertComponent,
    UploadPreviewComponent,
  ],
  templateUrl: './xls-list-uploader-component.html',
  styleUrl: './xls-list-uploader-component.css',
  host: { '[attr.title]': 'null' }, // else the browser shows it as a hint
})
export class XlsListUploaderComponent {
  private readonly overlayHost = inject(OverlayHost);
  private readonly layer = inject(DialogRef, { optional: true });
  private readonly destroyRef = inject(DestroyRef);

  readonly fields = input.required<readonly ListUploaderField[]>();
  readonly file = input<File>();
  /** For callers with their own frame and import button, which calls `triggerSubmit`. */
  readonly hideNavItem = input(false, { transform: booleanAttribute });
  readonly title = input('');
  readonly allowDuplicateRows = input(false, { transform: booleanAttribute });
  readonly allowNoIdField = input(false, { transform: booleanAttribute });
  readonly onValidate = input<RowRules['onValidate']>();
  readonly resolveErrorsDialogData = input<Partial<ResolveUploadErrorsDialogData>>();

  protected readonly messages = ListUploaderMessages;
  private readonly alerts = viewChild<ElementRef<HTMLElement>>('alerts');

  protected readonly reading = resource({
    params: this.file,
    loader: async ({ params }) => toLines(await readSpreadsheet(params)),
  });
  private readonly read = computed(() =>
    this.reading.hasValue() ? skipHeadings(this.reading.value(), this.fields()) : [],
  );
  /** The rows with the user's corrections, without those that were removed. */
  private readonly lines = linkedSignal(this.read);
  private readonly firstRow = computed(() => this.read()[0]?.cells ?? []);
  protected readonly columns = linkedSignal(() => guessColumns(this.firstRow(), this.fields()));
  /** Whether the first row contains titles. If it doesn't, it is a person and must be imported. */
  protected readonly hasHeaders = linkedSignal(() =>
    guessColumns(this.firstRow(), this.fields()).some(Boolean),
  );
  protected readonly titles = computed(() => (this.hasHeaders() ? this.firstRow() : []));
  private readonly headerRows = computed(() => (this.hasHeaders() ? 1 : 0));
  /** Rows are named by their numbers in the spreadsheet. */
  protected readonly errorOffset = computed(() => this.headerRows() + 1);

  /** The check of the current rows. It takes a moment for thousands of rows. */
  private readonly checking = computed(async () => {
    const [lines, columns, headerRows] = [this.lines(), this.columns(), this.headerRows()];
    const header = headerRows ? this.read()[0]?.position : undefined;
    const rules = {
      fields: this.fields(),
      allowDuplicateRows: this.allowDuplicateRows(),
      allowNoIdField: this.allowNoIdField(),
      onValidate: this.onValidate(),
    };
    const rows: UploadRow[] = [];
    await eachInSteps(lines, ({ position, cells }) => {
      if (position === header) return;
      rows.push(toUploadRow({ index: position - headerRows, cells }, columns));
    });
    return checkRows(rows, columns, rules);
  });
  private readonly latest = resource({ params: this.checking, loader: ({ params }) => params });
  /** Keeps the last result visible while the rows are checked again. */
  protected readonly checked = linkedSignal<CheckSource, CheckedRows | undefined>({
    source: () => ({
      file: this.read(),
      result: this.latest.hasValue() ? this.latest.value() : undefined,
    }),
    computation: ({ file, result }, before) =>
      result ?? (before && before.source.file === file ? before.value : undefined),
  });
  /** Empty until the file has been read. */
  readonly rows = computed(() => this.checked()?.rows ?? []);
  protected readonly picked = linkedSignal<unknown, { index: number } | undefined>({
    source: () => [this.read(), this.hasHeaders()],
    computation: () => undefined,
  });
  /** The rows that the user removed because of their errors. */
  readonly removedRows = linkedSignal<unknown, readonly UploadErrorRow[]>({
    source: this.read,
    computation: () => [],
  });

  readonly listSubmitted = output<readonly UploadRow[]>();
  readonly headersChanged = outputFromObservable(toObservable(this.columns));
  readonly firstRowHeaders = outputFromObservable(toObservable(this.hasHeaders));

  private isSubmitting = false;

  /** Emits the rows, or shows what prevents the import. */
  async triggerSubmit(): Promise<void> {
    if (this.isSubmitting) return;
    this.isSubmitting = true;
    const { rows, formatErrors, rowErrors } = await this.checkLatest();
    this.isSubmitting = false;
    if (this.destroyRef.destroyed) return;
    if (formatErrors.length) this.alerts()?.nativeElement.focus();
    else if (rowErrors.length) this.openErrorsDialog(rowErrors);
    else this.listSubmitted.emit(rows);
  }

  /** The user may correct a row while the previous check is still running. */
  private async checkLatest(): Promise<CheckedRows> {
    const checking = this.checking();
    const result = await checking;
    return checking === this.checking() ? result : this.checkLatest();
  }

  protected onClose(): void {
    this.layer?.close();
  }

  protected onColumnHeaderChange(column: number, field: ListUploaderField | undefined): void {
    this.columns.update(columns => chooseColumn(columns, column, field));
  }

  protected correct({
    index,
    column,
    text,
  }: {
    index: number;
    column: number;
    text: string;
  }): void {
    const position = index + this.headerRows();
    this.lines.update(lines =>
      lines.map(line =>
        line.position === position
          ? { position, cells: line.cells.with(column, text.trim()) }
          : line,
      ),
    );
  }

  protected openErrorsDialog(rowErrors: readonly UploadErrorRow[]): void {
    const data: ResolveUploadErrorsDialogData = {
      errors: rowErrors.map(toRecordError),
      columnNames: this.columns().map((field, at) => this.titles()[at] || field?.name || ''),
      dialogText: UploadErrorMessages.EXPLANATION,
      errorOffset: this.errorOffset(),
      ...this.resolveErrorsDialogData(),
    };
    this.overlayHost
      .openDialog<ResolveUploadErrorsResult>(ResolveUploadErrorsDialogComponent, { data })
      .closed.subscribe(result => {
        if (result === true) this.remove(rowErrors);
        else if (result !== undefined) this.picked.set({ index: result });
      });
  }

  private remove(failed: readonly UploadErrorRow[]): void {
    const positions = new Set(failed.map(({ recordIndex }) => recordIndex + this.headerRows()));
    this.lines.update(lines => lines.filter(({ position }) => !positions.has(position)));
    this.removedRows.update(removed => [...removed, ...failed]);
    this.picked.set(undefined);
  }
}
