import { inject } from '@angular/core';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { type CrudFormConfig, createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import type { ListChange } from '#app/core/cache/update-list-cache.ts';
import type { RecordMessages } from './record-messages.ts';

interface RecordEditorConfig<T> extends Pick<CrudFormConfig<T>, 'form' | 'onSetForm'> {
  readonly messages: RecordMessages;
  readonly service: { get(id: number): Promise<T>; delete(id: number): Promise<void> };
  /** Saves the form. `loaded` is undefined for a new record. */
  readonly save: (loaded?: T) => Promise<T>;
}

/** The logic of an editor that is opened by `injectRecordList`. */
export function injectRecordEditor<T extends { id: number }>(config: RecordEditorConfig<T>) {
  const { form, onSetForm, messages, service, save } = config;
  const overlay = inject<ModalOverlayRef<unknown, ListChange<T>>>(ModalOverlayRef);
  const isNew = inject<{ id?: number }>(MODAL_OVERLAY_DATA).id === undefined;
  const alerts = inject(SystemAlertModalService);
  const outcome = injectOverlayOutcome(messages.FAILED);

  return createCrudForm<T, ListChange<T>>({
    ...outcome,
    form,
    onSetForm,
    get: id => service.get(Number(id)),
    create: async () => ({ action: 'create', data: await save() }),
    update: async loaded => ({ action: 'update', data: await save(loaded) }),
    delete: async ({ id }) => {
      await service.delete(id);
      return { action: 'delete', data: id };
    },
    onDelete: () =>
      alerts.confirm({
        modalType: SystemAlertModalType.WARNING,
        heading: messages.DELETE_QUESTION,
        message: messages.UNSAVED_CHANGES,
        closeBtn: messages.CANCEL,
        confirmActionBtn: messages.DELETE,
      }),
    ...(isNew && { discardQuestion: messages.DISCARD_QUESTION }),
    onSuccess: (action, change) => {
      // Emitted as an event and not as the overlay's result, because the user may have closed the
      // overlay during the call.
      overlay.emitAction.next(change);
      outcome.onSuccess(action);
    },
  });
}
