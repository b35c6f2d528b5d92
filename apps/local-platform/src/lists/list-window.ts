import { isDeepStrictEqual } from 'node:util';
import { StreamAction, StreamItemPosition } from '#generated/list_stream';
import type { ListSource } from './list-source.ts';

const BATCH = 20;

/** The part of a list that a client holds. It grows when the client asks for more. */
export class ListWindow<Item> {
  private readonly source: ListSource<Item>;
  private readonly held: { readonly id: string; readonly item: Item }[] = [];
  private readonly heldIds = new Set<string>();
  /** How many more items the client has asked for at each end, and waits for. */
  private asked: { front: number; back: number } | undefined;
  /** What comes later at an end that was reached is sent unasked. */
  private isFrontReached = false;
  private isBackReached = false;

  constructor(source: ListSource<Item>) {
    this.source = source;
    this.asked = { front: source.batch ?? BATCH, back: 0 };
  }

  /** Brings as many items as are held, so that the end of a long list is not many calls away. */
  seek(action: StreamAction): void {
    const count = Math.max(this.source.batch ?? BATCH, this.held.length);
    const { front, back } = this.asked ?? { front: 0, back: 0 };
    this.asked =
      action === StreamAction.SEEK_BACK
        ? { front, back: back + count }
        : { front: front + count, back };
  }

  /** The messages that bring the client up to date with the list. */
  *update(items: readonly Item[]) {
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
    // New items push none out that the client has seen.
    while (end < ids.length && this.heldIds.has(ids[end]!)) end++;

    yield* this.replaceHeld(ids.slice(start, end), items.slice(start, end));

    if (this.asked) {
      this.asked = undefined;
      this.isBackReached ||= start === 0;
      this.isFrontReached ||= end >= ids.length;
      const { BACK_END, FRONT_END, WITHIN } = StreamItemPosition;
      yield endOfItems(this.isBackReached ? BACK_END : WITHIN);
      yield endOfItems(this.isFrontReached ? FRONT_END : WITHIN);
    }
  }

  private *replaceHeld(ids: readonly string[], items: readonly Item[]) {
    const wanted = new Set(ids);
    for (let index = this.held.length - 1; index >= 0; index--) {
      if (!wanted.has(this.held[index]!.id)) yield this.remove(index);
    }
    for (const [index, id] of ids.entries()) {
      const item = items[index]!;
      if (this.heldIds.has(id) && this.held[index]!.id !== id) {
        // An item has moved: either the one that is here, or this one, from further on.
        const isNext = this.held[index + 1]?.id === id;
        yield this.remove(isNext ? index : this.held.findIndex(one => one.id === id));
      }
      const isHeld = this.heldIds.has(id);
      if (isHeld && isDeepStrictEqual(this.held[index]!.item, item)) continue;
      // Keep a copy, so that a later change in place shows up as a difference.
      this.held.splice(index, isHeld ? 1 : 0, { id, item: structuredClone(item) });
      this.heldIds.add(id);
      yield { itemMetadata: { id, index }, item };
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
