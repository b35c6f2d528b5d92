import { StreamAction, type StreamItemMetadata, StreamItemPosition } from '#generated/list_stream';

export interface StreamEntry<T> {
  readonly itemId: string;
  readonly item: T;
}

/** What a list's stream call sends: an item, or news about the list. */
export interface StreamMessage<T> {
  readonly itemMetadata?: Omit<StreamItemMetadata, '$typeName'> | undefined;
  readonly item?: T | undefined;
}

export interface ListState<T> {
  readonly entries: readonly StreamEntry<T>[];
  readonly isFrontLoading: boolean;
  readonly frontExhausted: boolean;
  readonly isBackLoading: boolean;
  readonly backExhausted: boolean;
}

/** The state of a list's ends while its first items are being loaded. */
export const opening = {
  isFrontLoading: true,
  frontExhausted: false,
  isBackLoading: false,
  backExhausted: false,
};

/** After the server has ended the stream, nothing more arrives. */
export const END_OF_STREAM = [StreamItemPosition.FRONT_END, StreamItemPosition.BACK_END].map(
  position => ({ itemMetadata: { id: '', index: 0, placeholder: true, position } }),
);

/** The items of an open list, which arrive one by one. `state` returns a copy for display. */
export class ItemList<T, Shown> {
  private readonly entries: StreamEntry<Shown>[] = [];
  private readonly ids = new Set<string>();
  private readonly itemMapper: (item: T) => Shown;
  ends = opening;

  constructor(itemMapper: (item: T) => Shown) {
    this.itemMapper = itemMapper;
  }

  get length(): number {
    return this.entries.length;
  }

  get state(): ListState<Shown> {
    return { ...this.ends, entries: [...this.entries] };
  }

  startSeek(action: StreamAction): void {
    if (action === StreamAction.SEEK_FRONT) this.ends = { ...this.ends, isFrontLoading: true };
    else this.ends = { ...this.ends, isBackLoading: true };
  }

  /** `StreamItemMetadata` in list_stream.proto describes the messages. */
  receive({ itemMetadata, item }: StreamMessage<T>): void {
    const { id, index, placeholder, position } = itemMetadata!;
    if (placeholder && !id) {
      const { isFrontLoading, frontExhausted, isBackLoading, backExhausted } = this.ends;
      this.ends = {
        isFrontLoading: isFrontLoading && position === StreamItemPosition.BACK_END,
        frontExhausted: frontExhausted || position === StreamItemPosition.FRONT_END,
        isBackLoading: isBackLoading && position === StreamItemPosition.FRONT_END,
        backExhausted: backExhausted || position === StreamItemPosition.BACK_END,
      };
    } else if (placeholder) {
      if (this.ids.delete(id)) this.entries.splice(this.find(id, index), 1);
    } else {
      const entry = { itemId: id, item: this.itemMapper(item!) };
      if (this.ids.has(id)) this.entries[this.find(id, index)] = entry;
      else this.entries.splice(index, 0, entry);
      this.ids.add(id);
    }
  }

  /** The server sends the item's position, so searching is necessary only if the lists differ. */
  private find(id: string, index: number): number {
    if (this.entries[index]?.itemId === id) return index;
    return this.entries.findIndex(({ itemId }) => itemId === id);
  }
}
