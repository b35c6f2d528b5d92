import { type Signal, afterEveryRender, signal } from '@angular/core';

interface WatchedList {
  readonly element: () => HTMLElement;
  /** What scrolls the list. */
  readonly target: () => HTMLElement | Window;
  readonly side: () => 'top' | 'left';
  /** The filter and the order of the entries. When it changes, the list scrolls to its start. */
  readonly subject: (() => unknown) | undefined;
  readonly isEmpty: () => boolean;
  readonly scrollToStart: () => void;
}

interface ListPosition {
  /**
   * How far the list is from the start of the scrolled content. Undefined until the list has its first
   * entries and is measured.
   */
  readonly margin: Signal<number | undefined>;
  /** Whether the start of the list is out of view. */
  readonly isScrolled: () => boolean;
}

/**
 * Reads the position of a list after each rendering, because reading it earlier would make the
 * browser lay out the page twice. What appears above the list doesn't move the rows being read.
 */
export function watchPosition(list: WatchedList): ListPosition {
  const { element, target, side, subject, isEmpty, scrollToStart } = list;
  const margin = signal<number | undefined>(undefined);
  let isScrolled = false;
  let shownSubject: unknown;
  afterEveryRender({
    mixedReadWrite: () => {
      const before = margin();
      // A page is rendered many times before its first entries arrive.
      if (before === undefined && isEmpty()) return;
      const [scroller, edge] = [target(), side()];
      const start = scroller instanceof HTMLElement ? scroller.getBoundingClientRect()[edge] : 0;
      const position = scrolled(scroller, edge);
      const now = Math.round(element().getBoundingClientRect()[edge] - start + position);
      const isMoved = before !== undefined && now !== before;
      if (isMoved && position > before) {
        scroller.scrollBy({ [edge]: now - before, behavior: 'instant' });
      }
      margin.set(now);
      const isChanged = shownSubject !== undefined && subject?.() !== shownSubject;
      if (isChanged && position > now) scrollToStart();
      shownSubject = subject?.();
      isScrolled = scrolled(scroller, edge) > now;
    },
  });
  return {
    margin: margin.asReadonly(),
    isScrolled: () => isScrolled && subject?.() === shownSubject,
  };
}

function scrolled(target: HTMLElement | Window, side: 'top' | 'left'): number {
  if (target instanceof HTMLElement) return side === 'top' ? target.scrollTop : target.scrollLeft;
  return side === 'top' ? target.scrollY : target.scrollX;
}
