import { computed } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { toTypeOption } from '../../type-options.ts';
import { BmReportsMessages } from '../bm-reports-messages.ts';

interface RecordEditorOptions<Row> {
  readonly form: FieldTree<unknown>;
  readonly onSetForm: (row: Row) => void;
  /** Reads the row again before it is saved. */
  readonly readAgain: () => Promise<Row | undefined>;
  readonly update: (row: Row) => Promise<Row | undefined>;
}

/** Saves the form of a history row, and closes the overlay with the stored row. */
export function createRecordEditor<Row>(
  row: Row,
  { form, onSetForm, readAgain, update }: RecordEditorOptions<Row>,
) {
  const crud = createCrudForm<Row>({
    ...injectOverlayOutcome({ update: BmReportsMessages.RECORD_EDIT_ERROR }),
    form,
    get: async () => (await readAgain()) ?? row,
    onSetForm: current => onSetForm(current!),
    create: () => update(row),
    update,
  });
  void crud.init('row', { known: row });
  return crud;
}

type Type = Parameters<typeof toTypeOption>[0];

/** The record's own type stays among the options, even if it was deleted. */
export const recordTypeOptions = (types: () => readonly Type[], own: Type | undefined) =>
  computed(() => {
    const isMissing = own && !types().some(({ id }) => id === own.id);
    return [...types(), ...(isMissing ? [own] : [])].map(toTypeOption);
  });
