import {
  ApplicationRef,
  type Signal,
  afterEveryRender,
  afterNextRender,
  computed,
  effect,
  inject,
  linkedSignal,
  signal,
} from '@angular/core';
import {
  type Range,
  type VirtualItem,
  type Virtualizer,
  defaultRangeExtractor,
  injectVirtualizer,
  observeElementOffset,
  observeElementRect,
  observeWindowOffset,
  observeWindowRect,
} from '@tanstack/angular-virtual';
import { afterPaint } from './after-paint.ts';
import { Printing } from '../print/printing.ts';
import { ScrollTargetService } from '../scroll-target/scroll-target-service.ts';
import type { StreamEntry } from '#wire/live-list/item-list.ts';

type Entries = readonly StreamEntry<unknown>[];

/** How many new entries are drawn at once when a list opens, or its entries are replaced. */
const FIRST_ENTRIES = 6;

interface VirtualRowsOptions {
  readonly entries: () => Entries;
  /** How many entries stand side by side in a row. */
  readonly columns?: () => number;
  /** What the order depends on. The list starts at its top again when it changes. */
  readonly subject?: () => unknown;
  /** The height of a row, or its width in a sideways list, until it is measured. */
  readonly estimatedSize: number;
  /** How many rows are drawn beyond the visible ones, on each side. */
  readonly bufferAmount: () => number;
  /** The element that holds the rows alone. */
  readonly container: () => HTMLElement;
  /** Scrolls the rows. Without it they scroll with the page. */
  readonly scroller?: () => HTMLElement | undefined;
  /** The rows stand side by side. */
  readonly horizontal?: () => boolean;
}

interface VirtualRow {
  readonly key: string;
  readonly index: number;
  /** The space that the rows left out before this one would take. */
  readonly gap: number;
}

interface DrawingSource {
  readonly rows: readonly VirtualItem[];
  readonly entries: Entries;
  readonly step: number;
  readonly isPrinting: boolean;
}

interface Drawing {
  readonly rows: readonly VirtualItem[];
  /** How many rows in view are still to be drawn. */
  readonly waiting: number;
}

export type VirtualRows = ReturnType<typeof injectVirtualRows>;

/**
 * Tells which rows to draw: those in view, and the one with the focus, with what was typed in it. On paper it is all.
 * Rows follow one another in the page's flow, so that none ever covers another. What is added or
 * grows above them doesn't move the rows being read.
 */
export function injectVirtualRows(options: VirtualRowsOptions) {
  const { container, scroller, horizontal = () => false, columns = () => 1 } = options;
  const scrollTargets = inject(ScrollTargetService);
  const application = inject(ApplicationRef);
  const { isPrinting } = inject(Printing);
  /** While the page is drawn it can't be drawn again. */
  let isRendering = false;
  afterEveryRender({ earlyRead: () => (isRendering = true), read: () => (isRendering = false) });
  const withoutDrawing = (work: () => void) => {
    const before = isRendering;
    isRendering = true;
    work();
    isRendering = before;
  };
  /** A list can be drawn before it is put into the page, where its scroll target is. */
  const isInPage = signal(false);
  afterNextRender(() => isInPage.set(true));
  const target = computed(() => {
    isInPage();
    return scroller?.() ?? scrollTargets.getScrollTarget(container());
  });
  const { margin, isScrolled } = watchPosition(container, target, () =>
    horizontal() ? 'left' : 'top',
  );
  const order = computed(options.entries, { equal: isSameOrder });

  const virtualizer = injectVirtualizer<Element, HTMLElement>(() => {
    const [entries, perRow, drawsAll] = [order(), columns(), isPrinting()];
    return {
      // The library's types tell windows from elements; its code does not.
      scrollElement: target() as Element,
      observeElementRect: (instance, report) =>
        isWindow(instance)
          ? observeWindowRect(instance, report)
          : // The rows may change the size of what scrolls them: they follow in the next turn.
            observeElementRect(instance, rect => withoutDrawing(() => report(rect))),
      observeElementOffset: (instance, report) =>
        isWindow(instance)
          ? observeWindowOffset(instance, report)
          : observeElementOffset(instance, report),
      count: Math.ceil(entries.length / perRow),
      // Where a sorted list has several entries in a row, one that goes moves all others up. Their rows stay.
      getItemKey: row =>
        options.subject && perRow > 1 ? String(row) : entries[row * perRow]!.itemId,
      estimateSize: () => options.estimatedSize,
      overscan: options.bufferAmount(),
      horizontal: horizontal(),
      scrollMargin: margin(),
      rangeExtractor: range =>
        drawsAll ? [...Array(range.count).keys()] : withFocused(range, container()),
      // At its start a list shows what is new; further on it keeps the reader's place. A sorted list has no new end.
      anchorTo: !options.subject && isScrolled() ? 'end' : 'start',
      scrollEndThreshold: -Infinity,
      // Draws before the browser does. The library's own way is a moment too late when rows resize.
      useApplicationRefTick: false,
      onChange: () => {
        if (!isRendering) application.tick();
      },
    };
  });

  // New rows are drawn a few at a time, so that the page answers meanwhile on slow machines too. Only those that
  // scrolling brings into view come at once.
  const step = signal(0);
  const drawing = linkedSignal<DrawingSource, Drawing>({
    source: () => ({
      rows: virtualizer.getVirtualItems(),
      entries: order(),
      step: step(),
      isPrinting: isPrinting(),
    }),
    computation: ({ rows, entries, step, isPrinting }, before) => {
      if (isPrinting) return { rows, waiting: 0 };
      const first = (rows[0]?.index ?? 0) * columns();
      const isScrolled =
        before?.value.rows.length &&
        !before.value.waiting &&
        before.source.entries[first]?.itemId === entries[first]?.itemId;
      if (isScrolled) return { rows, waiting: 0 };

      const drawn = new Set(before?.value.rows.map(({ key }) => key));
      const isNextStep = before?.source.step !== step || before.source.entries !== entries;
      const hasRoom = isNextStep || !rows.some(({ key }) => drawn.has(key));
      let room = hasRoom ? Math.ceil(FIRST_ENTRIES / columns()) : 0;
      const shown = rows.filter(({ key }) => drawn.has(key) || room-- > 0);
      return { rows: shown, waiting: rows.length - shown.length };
    },
  });
  const shown = computed(() => drawing().rows);
  const isWaiting = computed(() => drawing().waiting > 0);
  effect(onCleanup => {
    step();
    if (isWaiting()) onCleanup(afterPaint(() => step.update(count => count + 1)));
  });

  return {
    items: computed(() => {
      let end = margin();
      return shown().map((item): VirtualRow => {
        const gap = item.start - end;
        end = item.end;
        return { key: item.key as string, index: item.index, gap };
      });
    }),
    /** The space that the rows after the last drawn one would take. */
    rest: computed(() => {
      const end = shown().at(-1)?.end ?? margin();
      return margin() + virtualizer.getTotalSize() - end;
    }),
    /** The last entry in view, -1 when there is none. */
    lastVisible: computed(() => ((virtualizer.range()?.endIndex ?? -1) + 1) * columns() - 1),
    scrollToRow: (index: number) =>
      withoutDrawing(() => virtualizer.scrollToIndex(index, { align: 'center' })),
    measure: (element: HTMLElement) => withoutDrawing(() => virtualizer.measureElement(element)),
    forgetRemoved: () => virtualizer.measureElement(null),
  };
}

function isWindow(
  instance: Virtualizer<Element, HTMLElement> | Virtualizer<Window, HTMLElement>,
): instance is Virtualizer<Window, HTMLElement> {
  return instance.scrollElement === window;
}

/** Entries that changed in place keep their rows as they are. */
function isSameOrder(a: Entries, b: Entries): boolean {
  return a.length === b.length && a.every(({ itemId }, index) => itemId === b[index]!.itemId);
}

function scrolled(target: HTMLElement | Window, side: 'top' | 'left'): number {
  if (target instanceof HTMLElement) return side === 'top' ? target.scrollTop : target.scrollLeft;
  return side === 'top' ? target.scrollY : target.scrollX;
}

/** The rows in view, and the one with the focus. */
function withFocused(range: Range, container: HTMLElement): number[] {
  const drawn = defaultRangeExtractor(range);
  const row = [...container.children].find(child => child.contains(document.activeElement));
  const focused = Number(row?.getAttribute('data-index') ?? -1);
  const isExtra = focused >= 0 && focused < range.count && !drawn.includes(focused);
  return isExtra ? [...drawn, focused].sort((a, b) => a - b) : drawn;
}

/**
 * Tells how far the element is from the start of what the target scrolls, and whether that start has left the view.
 * Both are read once the page is drawn: in the middle of it the browser would have to lay out the page once more.
 */
function watchPosition(
  element: () => HTMLElement,
  target: () => HTMLElement | Window,
  side: () => 'top' | 'left',
): { margin: Signal<number>; isScrolled: () => boolean } {
  const offset = signal(0);
  let isScrolled = false;
  afterEveryRender({
    mixedReadWrite: () => {
      const [scroller, edge] = [target(), side()];
      const start = scroller instanceof HTMLElement ? scroller.getBoundingClientRect()[edge] : 0;
      const position = scrolled(scroller, edge);
      const now = Math.round(element().getBoundingClientRect()[edge] - start + position);
      const growth = now - offset();
      if (growth && position > offset()) scroller.scrollBy({ [edge]: growth, behavior: 'instant' });
      offset.set(now);
      isScrolled = scrolled(scroller, edge) > now;
    },
  });
  return { margin: offset, isScrolled: () => isScrolled };
}
