import { eachInSteps } from '#domain/steps/each-in-steps.ts';
import { inParts } from '#domain/steps/in-parts.ts';
import { ListUploaderMessages } from './list-uploader-messages.ts';
import type { Columns } from './map-columns.ts';
import type {
  ListUploaderField,
  ListUploaderValidation,
  UploadError,
  UploadErrorRow,
  UploadRow,
} from './upload-fields.ts';

export interface RowRules {
  readonly fields: readonly ListUploaderField[];
  /** Several rows may name the same person. If a row has a role, the role decides instead. */
  readonly allowDuplicateRows: boolean;
  /** Whether a row may have neither an e-mail address nor a student ID. */
  readonly allowNoIdField: boolean;
  /** Called with parts of a long list. */
  readonly onValidate: ((rows: readonly UploadRow[]) => ListUploaderValidation) | undefined;
}

export interface CheckedRows {
  readonly rows: readonly UploadRow[];
  readonly formatErrors: readonly string[];
  readonly rowErrors: readonly UploadErrorRow[];
}

/**
 * Returns everything that prevents an import. The rows are checked only if the columns are valid.
 */
export async function checkRows(
  rows: readonly UploadRow[],
  columns: Columns,
  rules: RowRules,
): Promise<CheckedRows> {
  const formatErrors = rows.length ? checkColumns(columns, rules) : [ListUploaderMessages.NO_ROWS];
  if (formatErrors.length) return { rows, formatErrors, rowErrors: [] };

  const check = createRowCheck(rules);
  const ofHost = new Set<string>();
  const rowErrors: UploadErrorRow[] = [];
  await eachInSteps(inParts(rows), part => {
    const found = part.map(check);
    const validation = rules.onValidate?.(part);
    for (const error of validation?.formatErrors ?? []) ofHost.add(error);
    for (const error of validation?.rowErrors ?? []) found[error.recordIndex]?.push(error);
    part.forEach((row, at) => {
      const errors = [...new Set(found[at]!.map(({ message }) => message))];
      const field = found[at]![0]?.field;
      if (errors.length) rowErrors.push({ row, recordIndex: row.source.index, errors, field });
    });
  });
  return { rows, formatErrors: [...ofHost], rowErrors };
}

function checkColumns(columns: Columns, { fields, allowNoIdField }: RowRules): string[] {
  if (!columns.some(Boolean)) return [ListUploaderMessages.NO_COLUMNS];
  const needs = fields.filter(({ required }) => required).map(field => [field]);
  if (!allowNoIdField) needs.unshift(fields.filter(({ identifies }) => identifies));
  return needs
    .filter(oneOf => !oneOf.some(field => columns.includes(field)))
    .map(oneOf => ListUploaderMessages.MISSING_COLUMN(oneOf.map(({ name }) => name)));
}

/** The check keeps the rows that it has seen, to find duplicates. */
function createRowCheck({ fields, allowDuplicateRows, allowNoIdField }: RowRules) {
  const required = fields.filter(field => field.required);
  const ids = fields
    .filter(({ identifies }) => identifies)
    .map(field => ({ ...field, seen: new Set<string>() }));

  return (row: UploadRow): UploadError[] => {
    const errors: UploadError[] = required
      .filter(({ key }) => !row[key])
      .map(({ key, name }) => ({ message: ListUploaderMessages.MISSING_VALUE(name), field: key }));
    if (!allowNoIdField && !ids.some(({ key }) => row[key])) {
      errors.push({ message: ListUploaderMessages.MISSING_ID, field: ids[0]?.key });
    }
    // Both parents of a child are listed with the child's ID number.
    const mayRepeat = row.role ? /^[^a-z]*parent[^a-z]*$/i.test(row.role) : allowDuplicateRows;
    for (const { key, name, seen } of mayRepeat ? [] : ids) {
      const id = row[key]?.toString().toLowerCase();
      // Brothers and sisters may share an address.
      if (!id || (key === 'email' && row.studentId)) continue;
      if (seen.has(id)) errors.push({ message: ListUploaderMessages.DUPLICATE(name), field: key });
      seen.add(id);
    }
    return errors;
  };
}
