import { type Type, computed, inject, resource } from '@angular/core';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';
import { type ListChange, updateListCache } from '#app/core/cache/update-list-cache.ts';
import type { RecordMessages } from './record-messages.ts';

/** The records of a page. They are updated with the changes that the editor saves. */
export function injectRecordList<T extends { id: number }>(config: {
  readonly fetchAll: () => Promise<T[]>;
  readonly editor: Type<unknown>;
  readonly messages: RecordMessages;
}) {
  const overlays = inject(ModalOverlayService);
  const snackBar = inject(SystemAlertSnackBarService);
  const source = resource({ loader: config.fetchAll });
  const reload = injectReload(source);

  function apply(change: ListChange<T>): void {
    if (source.hasValue()) source.set(updateListCache(change, source.value()));
    else reload();
  }

  return {
    source,
    records: computed(() => (source.hasValue() ? source.value() : [])),
    apply,
    /** Without an ID, the editor creates a record. */
    openEditModal(id?: number): void {
      const overlay = overlays.open<unknown, ListChange<T>>(config.editor, { data: { id } });
      overlay.emitAction.subscribe(change => {
        apply(change);
        snackBar.success(config.messages.SUCCEEDED[change.action]);
      });
    },
  };
}
