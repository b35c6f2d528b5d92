import { nameKeys } from '#domain/name-search/compare-names.ts';
import { splitName } from '#domain/name-search/split-name.ts';
import { withoutZeros } from '#domain/student-id/id-number-finder.ts';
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
  { created, updated, skipped, withoutEmail, refused, missing }: ImportProgress,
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
    ...(withoutEmail && { [ImportPeopleMessages.WITHOUT_EMAIL]: withoutEmail }),
    [ImportPeopleMessages.NOT_IMPORTED]: rowsWithErrors.length,
  }).map(([label, count]): UploadSummaryRow => ({
    label,
    metric: formatCount(count),
    ...(label === ImportPeopleMessages.NOT_IMPORTED && { isError: true }),
  }));

  // People must not be archived because of an error in their row, such as a mistyped address. If one
  // of two namesakes has left, keeping them does less harm.
  const rows = [...sent, ...removed.map(({ row }) => row)];
  const emails = new Set(rows.map(({ email = '' }) => email.toLowerCase()));
  const numbers = new Set(rows.map(({ studentId = '' }) => withoutZeros(studentId)));
  const names = new Set(
    rows.flatMap(({ name = '', firstName = '', lastName = '' }) =>
      [splitName(name), { firstName, lastName }].flatMap(nameKeys),
    ),
  );
  for (const listed of [emails, numbers, names]) listed.delete('');
  const toArchive = missing.filter(
    ({ email, studentId, name }) =>
      !emails.has(email.toLowerCase()) &&
      !numbers.has(withoutZeros(studentId)) &&
      !keysOf(name).some(key => names.has(key)),
  );
  return { rowsWithErrors, summaryRows, toArchive };
}

/** In "Ana María García López", each word after the first may be the last name. */
function keysOf(name: string): string[] {
  const [firstName = '', ...others] = name.split(' ');
  return nameKeys({ firstName, lastName: others.join(' ') });
}
