import type { FieldTree } from '@angular/forms/signals';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';

interface RecordEditorOptions<Row> {
  /** The message when saving fails. */
  readonly failed: string;
  readonly form: FieldTree<unknown>;
  readonly onSetForm: (row: Row) => void;
  /** Reads the row again before it is saved, with `readRowAgain`. */
  readonly readAgain: () => Promise<Row | undefined>;
  readonly update: (row: Row) => Promise<Row | undefined>;
}

/** Saves the form of a history row, and closes the overlay with the stored row. */
export function createRecordEditor<Row>(
  row: Row,
  { failed, form, onSetForm, readAgain, update }: RecordEditorOptions<Row>,
) {
  const crud = createCrudForm<Row>({
    ...injectOverlayOutcome({ update: failed }),
    form,
    get: async () => (await readAgain()) ?? row,
    onSetForm: current => onSetForm(current!),
    create: () => update(row),
    update,
  });
  void crud.init('row', { known: row });
  return crud;
}
