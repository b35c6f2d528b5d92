import { type Location, type LocationChangeListener, PathLocationStrategy } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { DefaultUrlSerializer, type UrlTree } from '@angular/router';
import { OverlayOutlet } from '../outlet/overlay-outlet.ts';
import { BackStack } from './back-stack.ts';

/** The position of a history entry. All entries from `base` to `index` show the same page. */
interface Position {
  readonly index: number;
  readonly base: number;
  /** The URL of the page from which this one was opened, until the user returns there. */
  readonly origin?: string | undefined;
}

export interface EntryState {
  readonly navigationId?: number;
  /** Given to `replaceState`, it makes Back skip the entries from here to the present one. */
  readonly base?: number;
  readonly position?: Position;
}

interface Entry extends Position {
  readonly url: string;
  readonly state: EntryState | null;
}

/**
 * Makes Back close the topmost layer, and never reopen one.
 *
 * Each open layer has a spare history entry with the page's URL, so Back works even on the first page of a
 * visit. Closing a layer leaves its entry behind, because `history.back()` would race with whatever
 * navigation follows. Back skips such entries later.
 */
@Injectable()
export class LayerLocationStrategy extends PathLocationStrategy {
  private readonly layers = inject(BackStack);
  private current = this.readEntry(0);
  /**
   * The entry that the user is leaving with Back or Forward, until the router has decided about it.
   */
  private left: Entry | undefined;

  override onPopState(notify: LocationChangeListener): void {
    this.layers.changed.subscribe(() => this.addSpareEntries());
    super.onPopState(event => {
      // Every "hashchange" follows a "popstate", and the router only listens to the latter.
      if (event.type !== 'popstate' || !this.handleTraversal()) notify(event);
    });
  }

  override pushState(state: EntryState | null, _title: string, path: string, query: string): void {
    const index = this.current.index + 1;
    const origin = this.current.url;
    this.left = undefined;
    this.write('pushState', { index, base: index, origin, url: joinUrl(path, query), state });
    this.addSpareEntries();
  }

  override replaceState(state: EntryState | null, title: string, path: string, query: string) {
    const { left } = this;
    const url = joinUrl(path, query);
    const isRefusal = left?.url === url && left.state?.navigationId === state?.navigationId;
    // When a guard refuses Back, the router would overwrite the history entry to which the user
    // wanted to go.
    if (isRefusal && left.index > this.current.base) {
      this.pushState(state, title, path, query);
    } else {
      this.left = undefined;
      // When a page returns to the one from which it was opened, the two entries become one.
      const ownBase = this.current.base - (url === this.current.origin ? 1 : 0);
      const base = Math.min(ownBase, state?.base ?? Infinity);
      const origin = base < this.current.base ? undefined : this.current.origin;
      this.write('replaceState', { ...this.current, base, origin, url, state });
    }
  }

  /** Returns true if the step has been handled, and false if the router should follow it. */
  private handleTraversal(): boolean {
    const from = this.current;
    const to = (this.current = this.readEntry(from.index + 1));
    const isBack = to.index < from.index;
    const isSpare = to.index >= from.base;
    const url = isBack ? withoutClosedOverlays(to.url, from.url) : to.url;

    if (isBack && (isSpare || url === from.url)) {
      const base = Math.min(to.base, from.base);
      this.write('replaceState', { ...from, index: to.index, base });
      if (isSpare && this.layers.depth()) {
        this.layers.dismissTop();
        this.addSpareEntries();
      } else {
        this.back();
      }
      return true;
    }
    if (url !== to.url) this.write('replaceState', { ...to, url });
    this.left = from;
    return false;
  }

  private addSpareEntries(): void {
    while (this.current.index - this.current.base < this.layers.depth()) {
      this.write('pushState', { ...this.current, index: this.current.index + 1 });
    }
  }

  private write(method: 'pushState' | 'replaceState', entry: Entry): void {
    const { index, base, origin, url, state } = entry;
    super[method]({ ...state, position: { index, base, origin } }, '', url, '');
    this.current = entry;
  }

  /** Entries that the application didn't write have no position. */
  private readEntry(defaultIndex: number): Entry {
    const state = this.getState() as EntryState | null;
    const position = state?.position ?? { index: defaultIndex, base: defaultIndex };
    const url = this.path(true).slice(this.getBaseHref().replace(/\/$/, '').length);
    return { ...position, url, state };
  }
}

/** The place of the present entry in the history. */
export const entryIndexOf = (location: Location): number =>
  (location.getState() as EntryState | null)?.position?.index ?? 0;

const joinUrl = (path: string, query: string) => path + query.replace(/^(?=[^?])/, '?');

/**
 * Removes the overlays of `target`, unless they are an earlier step of the overlay that is open at
 * `current`.
 */
function withoutClosedOverlays(target: string, current: string): string {
  const serializer = new DefaultUrlSerializer();
  const overlaysOf = ({ root }: UrlTree) =>
    Object.values(OverlayOutlet).filter(outlet => outlet in root.children);
  const tree = serializer.parse(target);
  const open = overlaysOf(serializer.parse(current));
  const wanted = overlaysOf(tree);
  const closed = wanted.filter(outlet => !open.includes(outlet));
  if (!closed.length || open.some(outlet => !wanted.includes(outlet))) return target;
  for (const outlet of closed) Reflect.deleteProperty(tree.root.children, outlet);
  const url = serializer.serialize(tree);
  // The rest may differ only in the query of the closed overlay, such as a search text.
  return withoutQuery(url) === withoutQuery(current) ? current : url;
}

const withoutQuery = (url: string) => url.replace(/[?#].*/, '');
