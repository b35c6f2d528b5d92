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

const ended = {
  isFrontLoading: false,
  frontExhausted: true,
  isBackLoading: false,
  backExhausted: true,
};

/** The items of an open list, which arrive one by one. `state` returns a copy for display. */
export class ItemList<T, Shown> {
  private readonly entries: StreamEntry<Shown>[] = [];
  private readonly ids = new Set<string>();
  private readonly itemMapper: (item: T) => Shown;
  /** Whether the last request has brought new items. Undefined while it isn't answered either. */
  private hasGrown: boolean | undefined;
  private unnamed = 0;
  ends = opening;
  /** Whether the backend marks the end of each batch. Otherwise a pause ends it. */
  hasMarks: boolean;

  constructor(itemMapper: (item: T) => Shown, hasMarks: boolean) {
    this.itemMapper = itemMapper;
    this.hasMarks = hasMarks;
  }

  get length(): number {
    return this.entries.length;
  }

  get state(): ListState<Shown> {
    return { ...this.ends, entries: [...this.entries] };
  }

  startSeek(action: StreamAction): void {
    this.hasGrown = undefined;
    if (action === StreamAction.SEEK_FRONT) this.ends = { ...this.ends, isFrontLoading: true };
    else this.ends = { ...this.ends, isBackLoading: true };
  }

  /** The requested items arrive before or after this. */
  answerSeek(): void {
    this.hasGrown ??= false;
  }

  /**
   * Ends a batch without a mark. If the request has brought nothing, the list has ended, unless items
   * arrive later. Returns false if the batch isn't over.
   */
  endBatch(): boolean {
    if (this.hasMarks || this.hasGrown === undefined) return false;
    const { isFrontLoading, frontExhausted, isBackLoading, backExhausted } = this.ends;
    this.ends = {
      isFrontLoading: false,
      frontExhausted: frontExhausted || (isFrontLoading && !this.hasGrown),
      isBackLoading: false,
      backExhausted: backExhausted || (isBackLoading && !this.hasGrown),
    };
    return true;
  }

  /** After the server has ended the stream, nothing more arrives. */
  end(): void {
    this.ends = ended;
  }

  /** `StreamItemMetadata` in list_stream.proto describes the messages. */
  receive({ itemMetadata, item }: StreamMessage<T>): void {
    const { id, index, placeholder, position } = itemMetadata ?? this.nextPlace();
    if (placeholder && !id) {
      // A backend that marks only empty lists doesn't mark batches.
      this.hasMarks ||= this.length > 0;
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
      if (this.ids.has(id)) {
        this.entries[this.find(id, index)] = entry;
        return;
      }
      this.entries.splice(index, 0, entry);
      this.ids.add(id);
      if (this.hasGrown === false && !this.hasMarks)
        this.ends = { ...this.ends, frontExhausted: false, backExhausted: false };
      this.hasGrown = true;
    }
  }

  /** An item without metadata comes last. */
  private nextPlace() {
    const id = `unnamed-${this.unnamed++}`;
    return { id, index: this.length, placeholder: false, position: StreamItemPosition.WITHIN };
  }

  /** The server sends the item's position, so searching is necessary only if the lists differ. */
  private find(id: string, index: number): number {
    if (this.entries[index]?.itemId === id) return index;
    return this.entries.findIndex(({ itemId }) => itemId === id);
  }
}
