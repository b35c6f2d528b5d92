import type { UploadErrorRow, UploadRow } from '#ui/list-uploader/upload-fields.ts';
import type { UploadSummaryRow } from '#ui/list-uploader/list-uploader-summary-component.ts';
import { formatCount } from '#ui/text/format-count.ts';
import { ImportPeopleMessages } from './import-people-messages.ts';
import type { ImportProgress } from './people-import-service.ts';

/**
 * Summarizes the import of a file. `sent` rows went to the backend, and `removed` rows were left
 * out before.
 */
export function toImportSummary(
  { created, updated, skipped, refused, missing }: ImportProgress,
  sent: readonly UploadRow[],
  removed: readonly UploadErrorRow[],
) {
  const rowsWithErrors = refused
    .flatMap(({ index, message }): UploadErrorRow | [] => {
      const row = sent[index];
      return row ? { row, errors: message, recordIndex: row.source.index } : [];
    })
    .concat(removed)
    .sort((a, b) => a.recordIndex - b.recordIndex);

  const summaryRows = Object.entries({
    [ImportPeopleMessages.CREATED]: created,
    [ImportPeopleMessages.UPDATED]: updated,
    [ImportPeopleMessages.SKIPPED]: skipped,
    [ImportPeopleMessages.NOT_IMPORTED]: rowsWithErrors.length,
  }).map(([label, count]): UploadSummaryRow => ({
    label,
    metric: formatCount(count),
    ...(label === ImportPeopleMessages.NOT_IMPORTED && { isError: true }),
  }));

  // People must not be archived because their row had an error.
  const emails = new Set(rowsWithErrors.map(({ row }) => row.email?.toLowerCase()));
  const ids = new Set(rowsWithErrors.map(({ row }) => row.studentId));
  const toArchive = missing.filter(
    ({ email, studentId }) => !emails.has(email.toLowerCase()) && !ids.has(studentId),
  );
  return { rowsWithErrors, summaryRows, toArchive };
}
