import { isDeepStrictEqual } from 'node:util';
import { StreamAction, StreamItemPosition } from '#generated/list_stream';
import type { ListSource } from './list-source.ts';

const BATCH = 20;

/** The part of a list that a client has received. It grows when the client requests more. */
export class ListWindow<Item, View> {
  private readonly source: ListSource<Item>;
  private readonly held: { readonly id: string; readonly view: View }[] = [];
  private readonly heldIds = new Set<string>();
  /** The number of further items that the client has requested at each end. */
  private asked: { front: number; back: number } | undefined;
  /** After the client has reached an end, items that are added there are sent automatically. */
  private isFrontReached = false;
  private isBackReached = false;

  constructor(source: ListSource<Item>) {
    this.source = source;
    this.asked = { front: source.batch ?? BATCH, back: 0 };
  }

  /**
   * Sends as many items as the client already has, so that it needs few calls to reach the end of a
   * long list.
   */
  seek(action: StreamAction): void {
    const count = Math.max(this.source.batch ?? BATCH, this.held.length);
    const { front, back } = this.asked ?? { front: 0, back: 0 };
    this.asked =
      action === StreamAction.SEEK_BACK
        ? { front, back: back + count }
        : { front: front + count, back };
  }

  /** Returns the messages that update the client's part of the list. Only that part needs views. */
  *update(items: readonly Item[], toView: (item: Item) => View) {
    const ids = items.map(this.source.idOf);
    const { front, back } = this.asked ?? { front: 0, back: 0 };
    const first = this.held.length
      ? Math.max(
          0,
          ids.findIndex(id => this.heldIds.has(id)),
        )
      : (this.source.opensAt?.(items) ?? 0);
    const start = this.isBackReached ? 0 : Math.max(0, first - back);
    let end = this.isFrontReached ? ids.length : first + this.held.length + front;
    // New items don't remove items that the client has already received.
    while (end < ids.length && this.heldIds.has(ids[end]!)) end++;

    yield* this.replaceHeld(ids.slice(start, end), items.slice(start, end).map(toView));

    if (this.asked) {
      this.asked = undefined;
      this.isBackReached ||= start === 0;
      this.isFrontReached ||= end >= ids.length;
      const { BACK_END, FRONT_END, WITHIN } = StreamItemPosition;
      yield endOfItems(this.isBackReached ? BACK_END : WITHIN);
      yield endOfItems(this.isFrontReached ? FRONT_END : WITHIN);
    }
  }

  private *replaceHeld(ids: readonly string[], views: readonly View[]) {
    const wanted = new Set(ids);
    for (let index = this.held.length - 1; index >= 0; index--) {
      if (!wanted.has(this.held[index]!.id)) yield this.remove(index);
    }
    for (const [index, id] of ids.entries()) {
      const view = views[index]!;
      if (this.heldIds.has(id) && this.held[index]!.id !== id) {
        // An item has moved: either the one at this position, or this one from a later position.
        const isNext = this.held[index + 1]?.id === id;
        yield this.remove(isNext ? index : this.held.findIndex(one => one.id === id));
      }
      const isHeld = this.heldIds.has(id);
      if (isHeld && isDeepStrictEqual(this.held[index]!.view, view)) continue;
      // Stores a copy, so that later changes of the object are recognized.
      this.held.splice(index, isHeld ? 1 : 0, { id, view: structuredClone(view) });
      this.heldIds.add(id);
      yield { itemMetadata: { id, index }, item: view };
    }
  }

  private remove(index: number) {
    const { id } = this.held[index]!;
    this.held.splice(index, 1);
    this.heldIds.delete(id);
    return { itemMetadata: { id, index, placeholder: true } };
  }
}

const endOfItems = (position: StreamItemPosition) => ({
  itemMetadata: { placeholder: true, position },
});
