import { DestroyRef, computed, inject, signal } from '@angular/core';
import type { MessageInitShape } from '@bufbuild/protobuf';
import { ConnectError } from '@connectrpc/connect';
import {
  Subject,
  type Subscription,
  auditTime,
  debounceTime,
  defer,
  distinctUntilChanged,
  endWith,
  filter,
  finalize,
  from,
  fromEvent,
  map,
  merge,
  race,
  retry,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import { StatusCode } from '#generated/common';
import {
  StreamAction,
  type StreamControlResponse,
  type StreamControlSchema,
  type StreamID,
} from '#generated/list_stream';
import { GrpcError } from '../client/grpc-error.ts';
import type { MessageStream, PendingCall } from '../client/grpc-client.ts';
import { ItemList, type ListState, type StreamMessage, opening } from './item-list.ts';
import { type FilterObject, toStreamFilter } from './to-stream-filter.ts';

type ControlCall = (
  request: MessageInitShape<typeof StreamControlSchema>,
) => PendingCall<StreamControlResponse>;
type StreamCall<T> = (request: StreamID) => MessageStream<StreamMessage<T>>;

interface LiveList<T> extends ListState<T> {
  readonly error?: GrpcError;
}

/**
 * How long a list may wait for its first message before it shows a lost connection, in milliseconds.
 * Some filters hold back streamed answers.
 */
const LONGEST_SILENCE = 20_000;
/** How long a pause ends a batch that the backend hasn't marked, in milliseconds. */
const BATCH_PAUSE = 2000;

/** When the network goes away, an open stream stays silent for minutes before it fails. */
const lostNetwork = defer(() => fromEvent(window, 'offline')).pipe(
  map((): never => {
    throw new GrpcError(new TypeError('The network is gone'));
  }),
);

const idle = { isFrontLoading: false, isBackLoading: false };

/**
 * Creates a live list, which runs a service's stream call together with its control call, and holds
 * the items. The first `seekFront` opens the list, and later ones ask for more items. It closes
 * with the component that creates it. If it is created outside an injection context, call `close`.
 *
 * After a lost connection, the list opens again by itself. Any other error stays until `restart`.
 */
export function createClientStreamControl<T, Shown = T>(
  control: ControlCall,
  stream: StreamCall<T>,
  filterObject: FilterObject = {},
  itemMapper: (item: T) => Shown = item => item as unknown as Shown,
) {
  const list = signal<LiveList<Shown>>({ ...opening, entries: [], ...idle });
  const shownFilter = signal(filterObject);
  let subscription: Subscription | undefined;
  /** Asks the open stream for more items. */
  let seek: (action: StreamAction) => void;
  /** Whether the backend marks batches. If so, a pause only means that the network is slow. */
  let hasMarks = false;

  /** Opens the list. Emits its state when the first items are complete, and after every change. */
  function open(enough: number) {
    const answer = control({
      action: StreamAction.OPEN,
      info: { case: 'streamFilter', value: toStreamFilter(filterObject) },
    });
    // The call and the stream go on after that, because they may only be slow.
    const silence = setTimeout(
      () => fail(new GrpcError(new TypeError('Nothing has arrived'))),
      LONGEST_SILENCE,
    );
    return from(answer).pipe(
      finalize(answer.cancel),
      switchMap(({ status, streamId }) => {
        if (!streamId) throw new GrpcError(new ConnectError(`No list: ${StatusCode[status]}`));
        const call = stream(streamId);
        const items = new ItemList(itemMapper, hasMarks);
        const messages = call.pipe(endWith(undefined));
        const answers = new Subject<void>();
        seek = action => {
          items.startSeek(action);
          control({ action, info: { case: 'streamId', value: streamId } }).then(
            () => {
              items.answerSeek();
              answers.next();
            },
            (error: unknown) => answers.error(error),
          );
        };
        const received = messages.pipe(
          tap(message => {
            clearTimeout(silence);
            if (message) items.receive(message);
            else items.end();
            ({ hasMarks } = items);
          }),
        );
        // Other messages don't count, because the present items may change all the time.
        const lengths = messages.pipe(
          map(() => items.length),
          distinctUntilChanged(),
        );
        const batchEnds = merge(answers, lengths).pipe(
          debounceTime(BATCH_PAUSE),
          filter(() => items.endBatch()),
        );
        return merge(received, batchEnds, lostNetwork).pipe(
          finalize(call.close),
          auditTime(0),
          // Emits once for all items that were requested. A copy for each item would make a long
          // list very slow.
          filter(() => {
            const { isFrontLoading, isBackLoading, frontExhausted } = items.ends;
            // Without marks, a further batch takes seconds, and the present items may change meanwhile.
            if (isFrontLoading || isBackLoading)
              return items.ends !== opening && !items.hasMarks && !enough;
            if (frontExhausted || items.length >= enough) enough = 0;
            else seek(StreamAction.SEEK_FRONT);
            return !enough;
          }),
          map(() => items.state),
        );
      }),
      finalize(() => clearTimeout(silence)),
    );
  }

  function fail(error: GrpcError): void {
    list.update(held => ({ ...held, ...idle, error }));
  }

  /**
   * Loads the list again. Unless `clear` is set, the present items stay until new ones replace
   * them.
   */
  function load(clear: boolean, keepsPlace: boolean): void {
    subscription?.unsubscribe();
    list.update(({ entries }) => ({ ...opening, entries: clear ? [] : entries }));
    let enough = keepsPlace ? list().entries.length : 0;
    subscription = defer(() => open(enough))
      .pipe(
        retry({
          resetOnSuccess: true,
          delay: (error: GrpcError, attempt) => {
            if (error.name !== 'NetworkError') throw error;
            // Most gateways end silent streams, and the list is open again in a moment. The user only
            // needs to know if they are waiting for items, or if opening it has failed too.
            if (attempt > 1 || list().isFrontLoading || !navigator.onLine) fail(error);
            enough = list().entries.length;
            return race(timer(pause(attempt)), fromEvent(window, 'online'));
          },
        }),
      )
      .subscribe({
        next: held => {
          shownFilter.set(filterObject);
          list.set(held);
        },
        error: fail,
      });
  }

  function close(): void {
    subscription?.unsubscribe();
    list.update(held => ({ ...held, ...idle }));
  }

  try {
    inject(DestroyRef).onDestroy(close);
  } catch {
    // The list was created after its component, where `inject` can't be used.
  }

  const isOpen = () => !!subscription && !subscription.closed && !list().error;

  return {
    entries: computed(() => list().entries),
    isFrontLoading: computed(() => list().isFrontLoading),
    frontExhausted: computed(() => list().frontExhausted),
    isBackLoading: computed(() => list().isBackLoading),
    backExhausted: computed(() => list().backExhausted),
    error: computed(() => list().error),
    shownFilter: shownFilter.asReadonly(),
    close,

    restart({ clear = false } = {}): void {
      load(clear, true);
    },

    /** Asks for the next items. While some are on their way, or none are left, this does nothing. */
    seekFront(): void {
      const { isFrontLoading, frontExhausted } = list();
      if (!subscription) {
        load(false, false);
      } else if (isOpen() && !isFrontLoading && !frontExhausted) {
        list.update(held => ({ ...held, isFrontLoading: true }));
        seek(StreamAction.SEEK_FRONT);
      }
    },

    /** Asks for the items before the first one, in a list that opens in its middle. */
    seekBack(): void {
      const { isBackLoading, backExhausted } = list();
      if (isOpen() && !isBackLoading && !backExhausted) {
        list.update(held => ({ ...held, isBackLoading: true }));
        seek(StreamAction.SEEK_BACK);
      }
    },

    /** Opens the list with the filter, unless it is open with an equal one. */
    updateFilter(wanted: FilterObject, { clear = false } = {}): void {
      const isSame = contentOf(wanted) === contentOf(filterObject);
      if (!isSame) filterObject = wanted;
      if (!subscription || !isSame) load(clear, false);
    },
  };
}

export type ClientStreamControl<T> = ReturnType<typeof createClientStreamControl<unknown, T>>;

/** A text that is the same for filters with the same content, in whatever order. */
function contentOf(filterObject: FilterObject): string {
  const entries = Object.entries(filterObject).filter(([, value]) => value !== undefined);
  return JSON.stringify(entries.sort(), (_, value: unknown) =>
    typeof value === 'bigint' ? String(value) : value,
  );
}

/**
 * The delay before an attempt, in milliseconds. It grows, and a random part keeps clients that were
 * disconnected together from returning at the same moment.
 */
function pause(attempt: number): number {
  return (1 + Math.random()) * 500 * 2 ** Math.min(attempt, 6);
}
