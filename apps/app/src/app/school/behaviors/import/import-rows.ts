import { isEmail } from '#domain/email/is-email.ts';
import type { ListUploaderValidation, UploadValues } from '#ui/list-uploader/upload-fields.ts';
import { BehaviorImportMessages as messages } from './import-messages.ts';

export function checkImportRows(rows: readonly UploadValues[]): ListUploaderValidation {
  const rowErrors = rows.flatMap(({ email, studentId, count }, recordIndex) => {
    const errors = [
      ['email', email && !isEmail(email) && messages.INVALID_EMAIL],
      ['count', count && !/^\d{1,9}(\.0*)?$/.test(count) && messages.INVALID_COUNT],
      ['email', !email && !studentId && messages.MISSING_ID],
    ] as const;
    return errors.flatMap(([field, message]) => (message ? { recordIndex, field, message } : []));
  });
  return { formatErrors: [], rowErrors };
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
