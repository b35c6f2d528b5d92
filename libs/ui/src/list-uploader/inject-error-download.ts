/*
 * Turns the rows that failed an import into a spreadsheet or csv file. `toRecordError` reduces
 * each row to its original cells and messages, and `save` pads these to one width, adds the errors
 * and writes the file. The returned signals tell which type is being written and whether a file
 * was saved.
 */
import { inject, signal } from '@angular/core';
import { format, isValid, parseISO } from 'date-fns';
import { exportCsv, exportXlsx } from '#platform/file/export-xlsx.ts';
import { FailureService } from '../failure/failure-service.ts';
import { UploadErrorMessages } from './list-uploader-messages.ts';
import type { UploadErrorRow } from './upload-fields.ts';

export interface UploadRecordError {
  /** The index among the rows of the file, or -1 if the error belongs to no row. */
  readonly recordIndex: number;
  readonly errorMessage: string | readonly string[];
  readonly record: readonly string[];
}

export const toRecordError = ({ row, errors, recordIndex }: UploadErrorRow): UploadRecordError => ({
  recordIndex,
  errorMessage: errors,
  record: row.source.cells,
});

/**
 * The keys are also the file extensions.
 */
const WRITERS = { xlsx: exportXlsx, csv: exportCsv };
type FileType = keyof typeof WRITERS;

/** Downloads the failed rows, with their errors in an additional column. */
export function injectErrorDownload() {
  // Injects a service, so the function needs an injection context.
  const failures = inject(FailureService);
  const running = signal<FileType | undefined>(undefined);
  // Stays true after the first success, even if a later download fails.
  const isSaved = signal(false);

  async function save(
    type: FileType,
    titles: readonly string[],
    errors: readonly UploadRecordError[],
  ): Promise<void> {
    // With 2 titles and a record of 3 cells the width is 3. The titles get an empty third cell,
    // and the errors stand in column 4 of every line.
    const width = errors.reduce((most, { record }) => Math.max(most, record.length), titles.length);
    const fit = (cells: readonly string[]) =>
      Array.from({ length: width }, (_, at) => cells[at] ?? '');
    const rows = errors.map(({ record, errorMessage }) => [
      ...fit(record).map(toCell),
      [errorMessage].flat().join('\n'),
    ]);
    const name = `${format(new Date(), 'yyyy-MM-dd')}-sorla-upload-errors.${type}`;
    running.set(type);
    try {
      await WRITERS[type]([...fit(titles), UploadErrorMessages.ERRORS_COLUMN], rows, name);
      isSaved.set(true);
    } catch (error) {
      // The error is shown and not thrown again, so `save` resolves even then.
      failures.show(UploadErrorMessages.DOWNLOAD_ERROR, error);
    } finally {
      running.set(undefined);
    }
  }
  return { save, running: running.asReadonly(), isSaved: isSaved.asReadonly() };
}

/** Spreadsheets don't support dates before 1900. */
function toCell(text: string): string | Date {
  // "2024-02-30" fits the pattern but is no valid day, so it stays text like "1899-12-31".
  const day = /^(19|20)\d\d-\d\d-\d\d$/.test(text) && parseISO(text);
  return day && isValid(day) ? day : text;
}
