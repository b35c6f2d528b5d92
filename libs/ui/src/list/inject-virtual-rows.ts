import {
  ApplicationRef,
  afterEveryRender,
  afterNextRender,
  computed,
  inject,
  signal,
} from '@angular/core';
import {
  type Range,
  type Virtualizer,
  defaultRangeExtractor,
  injectVirtualizer,
  observeElementOffset,
  observeElementRect,
  observeWindowOffset,
  observeWindowRect,
} from '@tanstack/angular-virtual';
import { Printing } from '../print/printing.ts';
import { ScrollTargetService } from '../scroll-target/scroll-target-service.ts';
import type { StreamEntry } from '#wire/live-list/item-list.ts';
import { drawGradually } from './virtual-rows/draw-gradually.ts';
import { watchPosition } from './virtual-rows/watch-position.ts';

type Entries = readonly StreamEntry<unknown>[];

interface VirtualRowsOptions {
  readonly entries: () => Entries;
  /** The number of entries in a row. */
  readonly columns?: () => number;
  /** The filter and the order of the entries. When it changes, the list scrolls to its start. */
  readonly subject?: () => unknown;
  /** Whether new entries can appear anywhere in the list. By default, they appear at its ends. */
  readonly isSorted?: boolean;
  /** The height of a row before it is measured, or its width in a horizontal list. */
  readonly estimatedSize: number;
  /** The number of rows to render before and after the visible ones. */
  readonly bufferAmount: () => number;
  /** The element that contains only the rows. */
  readonly container: () => HTMLElement;
  /** The element that scrolls the rows. By default, the page scrolls them. */
  readonly scroller?: () => HTMLElement | undefined;
  /** Arranges the rows horizontally. */
  readonly horizontal?: () => boolean;
}

interface VirtualRow {
  readonly key: string;
  readonly index: number;
  /** The space that the omitted rows before this one would take. */
  readonly gap: number;
}

export type VirtualRows = ReturnType<typeof injectVirtualRows>;

/**
 * Determines the rows to render: the visible ones, and the focused one so that it keeps its typed
 * text. The rows are part of the page's normal flow, so none ever covers another. Rows that are
 * added or grow above don't move the ones being read. For printing, all rows are rendered.
 */
export function injectVirtualRows(options: VirtualRowsOptions) {
  const { container, scroller, horizontal = () => false, columns = () => 1 } = options;
  const scrollTargets = inject(ScrollTargetService);
  const application = inject(ApplicationRef);
  const { isPrinting } = inject(Printing);
  /** A render can't be started while the page is being rendered. */
  let isRendering = false;
  afterEveryRender({ earlyRead: () => (isRendering = true), read: () => (isRendering = false) });
  const withoutDrawing = (work: () => void) => {
    const before = isRendering;
    isRendering = true;
    work();
    isRendering = before;
  };
  /** A list can be rendered before it is added to the page, where its scroll target is. */
  const isInPage = signal(false);
  afterNextRender(() => isInPage.set(true));
  const target = computed(() => {
    isInPage();
    return scroller?.() ?? scrollTargets.getScrollTarget(container());
  });
  const position = watchPosition({
    element: container,
    target,
    side: () => (horizontal() ? 'left' : 'top'),
    subject: options.subject,
    isEmpty: () => !order().length,
    scrollToStart: () => {
      const { width = 0, height = 0 } = virtualizer.scrollRect() ?? {};
      const start = startPosition(margin(), horizontal() ? width : height);
      // Without the virtualizer, it would return to the previous position when it measures the new
      // rows.
      withoutDrawing(() => virtualizer.scrollToOffset(start));
    },
  });
  const margin = computed(() => position.margin() ?? 0);
  const order = computed(options.entries, { equal: isSameOrder });

  const virtualizer = injectVirtualizer<Element, HTMLElement>(() => {
    const [entries, perRow, drawsAll] = [order(), columns(), isPrinting()];
    return {
      // The library's types distinguish windows from elements, but its code doesn't.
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
      // With an unknown margin, it would take rows below the screen for visible.
      count: position.margin() === undefined ? 0 : Math.ceil(entries.length / perRow),
      // In a sorted list with several entries per row, removing an entry moves all later ones up.
      // Their rows stay.
      getItemKey: row =>
        options.isSorted && perRow > 1 ? String(row) : entries[row * perRow]!.itemId,
      estimateSize: () => options.estimatedSize,
      overscan: options.bufferAmount(),
      horizontal: horizontal(),
      scrollMargin: margin(),
      rangeExtractor: range =>
        drawsAll ? [...Array(range.count).keys()] : withFocused(range, container()),
      // At its start, a list shows what is new. Further down, it keeps the reader's position. In a
      // sorted list, new entries can appear anywhere, so this doesn't apply.
      anchorTo: !options.isSorted && position.isScrolled() ? 'end' : 'start',
      scrollEndThreshold: -Infinity,
      // Renders before the browser paints. The library's own way would be a moment too late when
      // rows change their size.
      useApplicationRefTick: false,
      onChange: () => {
        if (!isRendering) application.tick();
      },
    };
  });

  const shown = drawGradually(() => ({
    rows: virtualizer.getVirtualItems(),
    entries: order(),
    columns: columns(),
    isPrinting: isPrinting(),
  }));

  return {
    items: computed(() => {
      let end = margin();
      return shown().map((item): VirtualRow => {
        const gap = item.start - end;
        end = item.end;
        return { key: item.key as string, index: item.index, gap };
      });
    }),
    /** The space that the rows after the last rendered one would take. */
    rest: computed(() => {
      const end = shown().at(-1)?.end ?? margin();
      return margin() + virtualizer.getTotalSize() - end;
    }),
    /** The index of the last visible entry, or -1. */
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

/** Entries that changed in place keep their rows. */
function isSameOrder(a: Entries, b: Entries): boolean {
  return a.length === b.length && a.every(({ itemId }, index) => itemId === b[index]!.itemId);
}

/**
 * Returns the scroll position that shows the start of a list. That is the top of the page, unless so
 * much stands above the list that it would be out of view there.
 */
function startPosition(margin: number, visible: number): number {
  return margin < (visible * 2) / 3 ? 0 : margin - visible / 4;
}

/** Returns the visible rows and the focused one. */
function withFocused(range: Range, container: HTMLElement): number[] {
  const drawn = defaultRangeExtractor(range);
  const row = [...container.children].find(child => child.contains(document.activeElement));
  const focused = Number(row?.getAttribute('data-index') ?? -1);
  const isExtra = focused >= 0 && focused < range.count && !drawn.includes(focused);
  return isExtra ? [...drawn, focused].sort((a, b) => a - b) : drawn;
}
