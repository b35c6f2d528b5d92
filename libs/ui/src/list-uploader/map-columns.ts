import type { ListUploaderField, UploadRow } from './upload-fields.ts';

/** The field that each column provides, if any. */
export type Columns = readonly (ListUploaderField | undefined)[];

/** A row of the file that isn't empty. */
export interface Line {
  /** The position in the file, counted from 0. */
  readonly position: number;
  readonly cells: readonly string[];
}

/** Removes the empty rows and gives the others the same length. */
export function toLines(grid: readonly (readonly string[])[]): Line[] {
  const width = grid.reduce((most, cells) => Math.max(most, cells.findLastIndex(Boolean) + 1), 0);
  const fit = (cells: readonly string[]) =>
    cells.length === width ? cells : Array.from({ length: width }, (_, at) => cells[at] ?? '');
  return grid.flatMap((cells, position) =>
    cells.some(Boolean) ? { position, cells: fit(cells) } : [],
  );
}

const plain = (title: string) =>
  title
    .toLowerCase()
    .replace('#', 'number')
    .replace(/[^\p{L}\d]/gu, '');

/** Finds the fields by the titles of the columns. Of "Type" and "Role", the latter is the role. */
export function guessColumns(
  titles: readonly string[],
  fields: readonly ListUploaderField[],
): Columns {
  const plainTitles = titles.map(plain);
  const named = plainTitles.map(title =>
    fields.find(field => plain(field.name) === title || field.titles.test(title)),
  );
  return named.map((field, at) => {
    if (!field || field.hasSeveral) return field;
    const exact = plainTitles.indexOf(plain(field.name));
    return at === (exact < 0 ? named.indexOf(field) : exact) ? field : undefined;
  });
}

/** How far down the titles of the columns may stand. */
const MOST_HEADINGS = 20;

/**
 * Removes what stands above the titles of the columns, such as "Class list 2026". A list without
 * titles stays as it is.
 */
export function skipHeadings(
  lines: readonly Line[],
  fields: readonly ListUploaderField[],
): readonly Line[] {
  const known = lines
    .slice(0, MOST_HEADINGS)
    .map(({ cells }) => guessColumns(cells, fields).filter(Boolean).length);
  return known[0]
    ? lines
    : lines.slice(
        Math.max(
          0,
          known.findIndex(count => count > 1),
        ),
      );
}

/** A field that only one column can provide is removed from its previous column. */
export function chooseColumn(columns: Columns, at: number, field?: ListUploaderField): Columns {
  const freed = field?.hasSeveral ? columns : columns.map(one => (one === field ? undefined : one));
  return freed.with(at, field);
}

export function toUploadRow(source: UploadRow['source'], columns: Columns): UploadRow {
  const values: Record<string, string | string[]> = {};
  columns.forEach((field, at) => {
    const text = source.cells[at];
    if (!field || !text) return;
    values[field.key] = field.hasSeveral
      ? [...((values[field.key] ?? []) as string[]), text]
      : text;
  });
  return Object.assign(values, { source });
}
