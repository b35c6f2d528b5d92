import { computed, inject, linkedSignal } from '@angular/core';
import { SystemAlertModalService } from '../alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '../alert-modal/system-alert-modal-data.ts';
import { FailureService } from '../failure/failure-service.ts';
import { failureReason } from '../failure/failure-reason.ts';

type RowId = string | number;

/** Something done with all selected rows at once, after the user has agreed. */
interface BulkAction<T> {
  readonly heading: string;
  readonly message?: string;
  readonly confirmLabel: string;
  readonly closeLabel?: string;
  readonly run: (rows: readonly T[]) => Promise<unknown>;
  /** Told, with the reason, when it could not be done. */
  readonly failure: string;
}

export type Selection<T> = ReturnType<typeof createSelection<T>>;

/**
 * The rows that the user has selected among those that may be: usually all that a table shows. What the table
 * drops, it drops.
 */
export function createSelection<T>(rows: () => readonly T[], idOf: (row: T) => RowId) {
  const modals = inject(SystemAlertModalService);
  const failures = inject(FailureService);
  const ids = linkedSignal<readonly T[], ReadonlySet<RowId>>({
    source: rows,
    computation: (shown, held) => new Set(shown.map(idOf).filter(id => held?.value.has(id))),
  });
  const selectable = computed(() => new Set(rows().map(idOf)));
  const isSelected = (row: T) => ids().has(idOf(row));
  const selection = computed(() => rows().filter(isSelected));
  const clearSelection = () => ids.set(new Set());
  const selectAll = () => ids.set(new Set(selectable()));

  return {
    selection,
    selectionSize: computed(() => ids().size),
    isAllSelected: computed(() => ids().size > 0 && ids().size === rows().length),
    isSelected,
    canSelect: (row: T) => selectable().has(idOf(row)),
    canSelectAny: computed(() => selectable().size > 0),
    clearSelection,

    toggle: (row: T) => {
      const id = idOf(row);
      ids.update(
        held => new Set(held.has(id) ? [...held].filter(one => one !== id) : [...held, id]),
      );
    },
    /** Selects all rows when none is selected, else none. */
    masterToggle: () => {
      if (ids().size) clearSelection();
      else selectAll();
    },
    selectAll,

    /** Answers whether it was done. Only then the selection is cleared. */
    runOnSelection: async (action: BulkAction<T>): Promise<boolean> => {
      if (!ids().size) return false;
      const isConfirmed = await modals.confirm({
        modalType: SystemAlertModalType.WARNING,
        heading: action.heading,
        message: action.message ?? '',
        confirmActionBtn: action.confirmLabel,
        closeBtn: action.closeLabel ?? 'Cancel',
      });
      if (!isConfirmed) return false;
      try {
        await action.run(selection());
        clearSelection();
        return true;
      } catch (error) {
        // Without a general reason, the server's own text says why.
        const detail = !failureReason(error) && error instanceof Error ? error.message : '';
        failures.show(`${action.failure} ${detail}`.trim(), error);
        return false;
      }
    },
  };
}
