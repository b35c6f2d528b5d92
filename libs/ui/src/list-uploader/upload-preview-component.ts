import {
  Component,
  type ElementRef,
  afterRenderEffect,
  computed,
  input,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { FormSelectComponent } from '../select/form-select-component.ts';
import type { FormSelectOption } from '../select/form-select-option.ts';
import { ListUploaderMessages } from './list-uploader-messages.ts';
import type { Columns } from './map-columns.ts';
import type { ListUploaderField, UploadErrorRow, UploadRow } from './upload-fields.ts';

const ROWS_TO_DISPLAY = 5;

/**
 * Shows some rows of a file. Above each column, the user selects the field that it contains. The
 * selected row can be corrected.
 */
@Component({
  selector: 'sl-upload-preview',
  imports: [FormSelectComponent, SlBtnComponent],
  templateUrl: './upload-preview-component.html',
  styleUrl: './upload-preview-component.css',
})
export class UploadPreviewComponent {
  readonly fields = input.required<readonly ListUploaderField[]>();
  readonly columns = input.required<Columns>();
  readonly titles = input.required<readonly string[]>();
  readonly rows = input.required<readonly UploadRow[]>();
  readonly rowErrors = input.required<readonly UploadErrorRow[]>();
  /** A new value scrolls to the row with this index, even if the index is the same as before. */
  readonly picked = input<{ readonly index: number }>();
  /** The number to add to a row's index to get its number in the file. */
  readonly errorOffset = input.required<number>();

  readonly columnChosen = output<{ column: number; field: ListUploaderField | undefined }>();
  readonly cellChanged = output<{ index: number; column: number; text: string }>();

  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');
  protected readonly messages = ListUploaderMessages;
  protected readonly options = computed<FormSelectOption[]>(() => [
    { label: ListUploaderMessages.NO_FIELD, value: '' },
    ...this.fields().map(({ name, key }) => ({ label: name, value: key })),
  ]);
  protected readonly shown = computed(() => {
    const [rows, picked] = [this.rows(), this.picked()];
    const at = picked ? rows.findIndex(({ source }) => source.index === picked.index) : 0;
    const start = Math.max(0, Math.min(at - 2, rows.length - ROWS_TO_DISPLAY));
    return rows.slice(start, start + ROWS_TO_DISPLAY).map(row => ({
      ...row.source,
      errors: [this.rowErrors().find(error => error.row === row)?.errors ?? []].flat().join(', '),
    }));
  });

  constructor() {
    afterRenderEffect(() => {
      const field = this.picked() && untracked(() => this.cellToCorrect());
      field?.focus({ preventScroll: true });
      // Centers the field, because the row's error stands below it and focusing the field might
      // leave it out of view.
      field?.scrollIntoView({ block: 'center', inline: 'nearest' });
    });
  }

  private cellToCorrect(): HTMLElement | undefined {
    const { index } = this.picked()!;
    const error = this.rowErrors().find(({ recordIndex }) => recordIndex === index);
    const column = this.columns().findIndex(field => field && field.key === error?.field);
    const cells = this.scroller().nativeElement.querySelectorAll('input');
    return cells[Math.max(0, column)];
  }

  protected choose(column: number, key: unknown): void {
    this.columnChosen.emit({ column, field: this.fields().find(field => field.key === key) });
  }

  protected scrollLeft(): void {
    this.scrollBy(-1);
  }

  protected scrollRight(): void {
    this.scrollBy(1);
  }

  private scrollBy(direction: number): void {
    const element = this.scroller().nativeElement;
    element.scrollBy({ left: direction * element.clientWidth * 0.7 });
  }
}
