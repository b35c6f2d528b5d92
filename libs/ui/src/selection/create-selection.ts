import { computed, inject, linkedSignal } from '@angular/core';
import { SystemAlertModalService } from '../alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '../alert-modal/system-alert-modal-data.ts';
import { FailureService } from '../failure/failure-service.ts';
import { failureReason } from '../failure/failure-reason.ts';
import { RunningSaves } from '../failure/running-saves.ts';

type RowId = string | number;

/** An action on all selected rows at once, after a confirmation. */
interface BulkAction<T> {
  readonly heading: string;
  /** Receives the rows that the question is about. */
  readonly message?: (rows: readonly T[]) => string;
  readonly subMessage?: (rows: readonly T[]) => string;
  readonly isDestructive?: boolean;
  readonly confirmLabel: string;
  readonly closeLabel?: string;
  readonly run: (rows: readonly T[]) => Promise<unknown>;
  /** The message if the action fails. The reason is added to it. */
  readonly failure: string;
}

export type Selection<T> = ReturnType<typeof createSelection<T>>;

/**
 * The selected rows among `rows`, usually all rows of a table. A row that disappears from the table
 * is deselected, unless `keepsHidden` is set. In that case, the caller deselects rows that no
 * longer exist.
 */
export function createSelection<T>(
  rows: () => readonly T[],
  idOf: (row: T) => RowId,
  { keepsHidden = false } = {},
) {
  const modals = inject(SystemAlertModalService);
  const failures = inject(FailureService);
  const saves = inject(RunningSaves);
  const byId = (some: readonly T[]) => new Map(some.map(row => [idOf(row), row]));
  const selectable = computed(() => byId(rows()));
  const held = linkedSignal<ReadonlyMap<RowId, T>, ReadonlyMap<RowId, T>>({
    source: selectable,
    computation: (shown, previous) =>
      new Map(
        [...(previous?.value ?? [])]
          .filter(([id]) => keepsHidden || shown.has(id))
          .map(([id, row]) => [id, shown.get(id) ?? row]),
      ),
  });
  const selection = computed(() => [...held().values()]);
  const isSelected = (row: T) => held().has(idOf(row));
  const isAllSelected = computed(() => rows().length > 0 && rows().every(isSelected));
  const clearSelection = () => held.set(new Map());
  const selectAll = () => held.update(before => new Map([...before, ...selectable()]));
  const deselect = (some: readonly T[]) => {
    const dropped = byId(some);
    held.update(before => new Map([...before].filter(([id]) => !dropped.has(id))));
  };

  return {
    selection,
    selectionSize: computed(() => held().size),
    /** The number of selected rows that aren't visible. */
    hiddenCount: computed(() => [...held().keys()].filter(id => !selectable().has(id)).length),
    isAllSelected,
    isSelected,
    canSelect: (row: T) => selectable().has(idOf(row)),
    canSelectAny: computed(() => selectable().size > 0),
    clearSelection,
    deselect,

    toggle: (row: T) => {
      if (isSelected(row)) deselect([row]);
      else held.update(before => new Map([...before, [idOf(row), row]]));
    },
    /** Selects all rows if none is selected. Otherwise, clears the selection. */
    masterToggle: () => {
      if (held().size) clearSelection();
      else selectAll();
    },
    selectAll,
    /** Selects all visible rows. If they are already selected, deselects them. */
    toggleAll: () => {
      if (isAllSelected()) deselect(rows());
      else selectAll();
    },

    /**
     * Resolves to whether the action succeeded. Only then, its rows are deselected. Rows that are
     * selected while the question loads are left out. Once it is visible, nothing changes its rows,
     * not even a table that reloads.
     */
    runOnSelection: async (action: BulkAction<T>): Promise<boolean> => {
      const atStart = held();
      if (!atStart.size) return false;
      await modals.preload();
      const asked = selection().filter(row => atStart.has(idOf(row)));
      if (!asked.length) return false;
      const isConfirmed = await modals.confirm({
        modalType: SystemAlertModalType.WARNING,
        heading: action.heading,
        message: action.message?.(asked) ?? '',
        subMessage: action.subMessage?.(asked) ?? '',
        isDestructive: action.isDestructive ?? false,
        confirmActionBtn: action.confirmLabel,
        closeBtn: action.closeLabel ?? 'Cancel',
      });
      if (!isConfirmed) return false;
      try {
        await saves.add(action.run(asked));
        deselect(asked);
        return true;
      } catch (error) {
        // If there is no general reason, shows the server's own text.
        const detail = !failureReason(error) && error instanceof Error ? error.message : '';
        failures.show(`${action.failure} ${detail}`.trim(), error);
        return false;
      }
    },
  };
}
