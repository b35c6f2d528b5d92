import { inject } from '@angular/core';
import { SystemAlertModalService, SystemAlertModalType } from '#ui/alert-modal';
import { type CrudFormConfig, createCrudForm } from '#ui/crud-form';
import { FailureService } from '#ui/failure';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType, ModalOverlayRef } from '#ui/overlay';
import type { ListChange } from '#app/core/cache';
import type { RecordMessages } from './record-messages.ts';

interface RecordEditorConfig<T> extends Pick<CrudFormConfig<T>, 'form' | 'onSetForm'> {
  readonly messages: RecordMessages;
  readonly service: { get(id: number): Promise<T>; delete(id: number): Promise<void> };
  /** Stores the form. There is no loaded record for a new one. */
  readonly save: (loaded?: T) => Promise<T>;
}

const { CLOSE, CREATE, DELETE, SUBMIT } = ModalOverlayActionType;
const CLOSE_TYPES = { create: CREATE, update: SUBMIT, delete: DELETE } as const;

/** Runs the editor that `injectRecordList` opens. */
export function injectRecordEditor<T extends { id: number }>(config: RecordEditorConfig<T>) {
  const { form, onSetForm, messages, service, save } = config;
  const overlay = inject<ModalOverlayRef<unknown, ListChange<T>>>(ModalOverlayRef);
  const isNew = inject<{ id?: number }>(MODAL_OVERLAY_DATA).id === undefined;
  const alerts = inject(SystemAlertModalService);
  const failures = inject(FailureService);

  return createCrudForm<T, ListChange<T>>({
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
    onCancel: () => overlay.close(CLOSE),
    onSuccess: (action, change) => {
      // Not sent as the overlay's result: the user may have closed it while the call was pending.
      overlay.emitAction.next(change);
      overlay.close(CLOSE_TYPES[action]);
    },
    onError: (action, error) => failures.show(messages.FAILED[action], error),
  });
}
