import { computed, inject } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { createCrudForm } from '#ui/crud-form';
import { FailureService } from '#ui/failure';
import { ModalOverlayRef } from '#ui/overlay';
import { toTypeOption } from '../../type-options.ts';
import { BmReportsMessages } from '../bm-reports-messages.ts';

/** Saves a history row's form, and closes the overlay with the row as it was stored. */
export function createRecordEditor<Row>(
  form: FieldTree<unknown>,
  row: Row,
  update: () => Promise<Row | undefined>,
) {
  const failures = inject(FailureService);
  const overlay = inject(ModalOverlayRef);
  const crud = createCrudForm<Row>({
    form,
    get: () => Promise.resolve(row),
    onSetForm: () => undefined,
    create: update,
    update,
    onCancel: () => overlay.close('close'),
    onSuccess: (_, saved) => overlay.close('submit', saved),
    onError: (_, error) => failures.show(BmReportsMessages.RECORD_EDIT_ERROR, error),
  });
  void crud.init('row');
  return crud;
}

type Type = Parameters<typeof toTypeOption>[0];

/** The record's own type stays on offer, even if it has been deleted. */
export const recordTypeOptions = (types: () => readonly Type[], own: Type | undefined) =>
  computed(() => {
    const isMissing = own && !types().some(({ id }) => id === own.id);
    return [...types(), ...(isMissing ? [own] : [])].map(toTypeOption);
  });
