import { isEmail } from '#domain/email/is-email.ts';
import type { ListUploaderValidation, UploadValues } from '#ui/list-uploader/upload-fields.ts';
import { BehaviorImportMessages as messages } from './import-messages.ts';

export function checkImportRows(rows: readonly UploadValues[]): ListUploaderValidation {
  const rowErrors = rows.map(({ email, studentId, count }, recordIndex) => ({
    recordIndex,
    errors: [
      ...(email && !isEmail(email) ? [messages.INVALID_EMAIL] : []),
      ...(count && !/^\d{1,9}(\.0*)?$/.test(count) ? [messages.INVALID_COUNT] : []),
      ...(email || studentId ? [] : [messages.MISSING_ID]),
    ],
  }));
  return { formatErrors: [], rowErrors: rowErrors.filter(({ errors }) => errors.length) };
}

/**
 * Whether the row creates any records. Rows with a count of 0 must not be sent, because the backend
 * would understand 0 as "no count" and create one record.
 */
export const givesRecords = ({ count }: UploadValues): boolean => !count || Number(count) > 0;

export const toBulkPerson = ({ email = '', studentId = '', count }: UploadValues) => ({
  email,
  studentId,
  count: Number(count ?? 0),
});
