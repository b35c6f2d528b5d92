import { type Signal, computed, effect, linkedSignal, signal } from '@angular/core';
import type { VirtualItem } from '@tanstack/angular-virtual';
import type { StreamEntry } from '#wire/live-list/item-list.ts';
import { afterPaint } from '../after-paint.ts';

/** The number of entries that are rendered first when a list opens, so that they show early on slow phones. */
const FIRST_ENTRIES = 2;
/** The number of new entries that are rendered at once later, or when the entries are replaced. */
const NEXT_ENTRIES = 6;

interface DrawingSource {
  readonly rows: readonly VirtualItem[];
  readonly entries: readonly StreamEntry<unknown>[];
  /** The number of entries in a row. */
  readonly columns: number;
  /** Renders all rows at once. */
  readonly isPrinting: boolean;
}

interface Drawing {
  readonly rows: readonly VirtualItem[];
  /** The number of visible rows that are still to be rendered. */
  readonly waiting: number;
}

/**
 * Returns those of the visible rows that are to be rendered now. New rows are rendered a few at a
 * time, so that the page stays responsive on slow machines. Rows that scrolling brings into view are
 * rendered at once.
 */
export function drawGradually(visible: () => DrawingSource): Signal<readonly VirtualItem[]> {
  const step = signal(0);
  const drawing = linkedSignal<DrawingSource & { readonly step: number }, Drawing>({
    source: () => ({ ...visible(), step: step() }),
    computation: ({ rows, entries, columns, step, isPrinting }, before) => {
      if (isPrinting) return { rows, waiting: 0 };
      const first = (rows[0]?.index ?? 0) * columns;
      const isScrolled =
        before?.value.rows.length &&
        !before.value.waiting &&
        before.source.entries[first]?.itemId === entries[first]?.itemId;
      if (isScrolled) return { rows, waiting: 0 };

      const drawn = new Set(before?.value.rows.map(({ key }) => key));
      const isNextStep = before?.source.step !== step || before.source.entries !== entries;
      const hasRoom = isNextStep || !rows.some(({ key }) => drawn.has(key));
      const atOnce = drawn.size ? NEXT_ENTRIES : FIRST_ENTRIES;
      let room = hasRoom ? Math.ceil(atOnce / columns) : 0;
      const shown = rows.filter(({ key }) => drawn.has(key) || room-- > 0);
      return { rows: shown, waiting: rows.length - shown.length };
    },
  });
  const isWaiting = computed(() => drawing().waiting > 0);
  effect(onCleanup => {
    step();
    if (isWaiting()) onCleanup(afterPaint(() => step.update(count => count + 1)));
  });
  return computed(() => drawing().rows);
}
