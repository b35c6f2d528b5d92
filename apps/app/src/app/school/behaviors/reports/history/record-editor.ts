import { computed } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { toTypeOption } from '../../type-options.ts';
import { BmReportsMessages } from '../bm-reports-messages.ts';

/** Saves the form of a history row, and closes the overlay with the stored row. */
export function createRecordEditor<Row>(
  form: FieldTree<unknown>,
  row: Row,
  update: () => Promise<Row | undefined>,
) {
  const crud = createCrudForm<Row>({
    ...injectOverlayOutcome({ update: BmReportsMessages.RECORD_EDIT_ERROR }),
    form,
    get: () => Promise.resolve(row),
    onSetForm: () => undefined,
    create: update,
    update,
  });
  void crud.init('row');
  return crud;
}

type Type = Parameters<typeof toTypeOption>[0];

/** The record's own type stays among the options, even if it was deleted. */
export const recordTypeOptions = (types: () => readonly Type[], own: Type | undefined) =>
  computed(() => {
    const isMissing = own && !types().some(({ id }) => id === own.id);
    return [...types(), ...(isMissing ? [own] : [])].map(toTypeOption);
  });
