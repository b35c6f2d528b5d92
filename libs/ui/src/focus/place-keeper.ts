import { Service } from '@angular/core';

/** What may have the focus instead of a control that was in it. */
const PLACES = `tr, li, article, table, ul, ol, section[aria-label], sl-layer, main,
  ${['row', 'listitem', 'article', 'table', 'list', 'region'].map(role => `[role=${role}]`).join()}`;
/** The page's path without what is open above it. */
const currentPage = () => location.pathname.replace(/\(.*/, '');
/** Leaves the application the time to move the focus itself. */
const DELAY = 100;

/**
 * When the focused control is removed, the browser moves the focus to the start of the page, and a screen
 * reader begins to read there. This focuses the nearest row, list or region around the control that is left.
 * The next control would be wrong, because it may do something else to somebody else. A control that has only
 * moved gets the focus back.
 */
@Service()
export class PlaceKeeper {
  /** Undefined once the user has left it. */
  private focused: Element | undefined;
  /** The control itself and what is around it, from the inside out. */
  private places: HTMLElement[] = [];
  private page = '';

  startup(): void {
    this.follow(document.activeElement!);
    document.addEventListener('focusin', ({ target }) => this.follow(target as Element));
    // Users who press beside the control have left it.
    document.addEventListener('pointerdown', ({ target }) => {
      if (!this.focused?.contains(target as Node)) this.focused = undefined;
    });
    // Sees every change of the page, so it must stay this short.
    new MutationObserver(changes => {
      const { focused } = this;
      if (!focused || document.activeElement !== document.body) return;
      // Sorting a list anew also takes the focus from a control in a row that moves.
      const isMoved = ({ removedNodes }: MutationRecord) =>
        [...removedNodes].some(node => node.contains(focused));
      if (focused.isConnected && !changes.some(isMoved)) return;
      this.focused = undefined;
      setTimeout(() => this.restore(), DELAY);
    }).observe(document.body, { childList: true, subtree: true });
  }

  private follow(focused: Element): void {
    this.focused = focused;
    this.places = [focused as HTMLElement];
    this.page = currentPage();
    const next = (element: Element) => element.parentElement?.closest<HTMLElement>(PLACES);
    for (let place = next(focused); place; place = next(place)) this.places.push(place);
  }

  private restore(): void {
    // Users who type or have a dialog open are elsewhere, and a new page takes the focus itself.
    if (document.activeElement !== document.body || this.page !== currentPage()) return;
    this.places.some(place => {
      // Behind an open dialog.
      if (place.closest('[aria-hidden=true]')) return false;
      if (place.tabIndex < 0 && !place.hasAttribute('tabindex')) {
        place.tabIndex = -1;
        place.style.outline = 'none';
      }
      place.focus({ preventScroll: true });
      return document.activeElement === place;
    });
  }
}
