import {
  type Signal,
  computed,
  effect,
  inject,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import type { ChallengeResponseCard } from '#generated/challenge';
import type { StreamEntry } from '#wire/live-list/item-list.ts';
import { createClientStreamControl } from '#wire/live-list/create-client-stream-control.ts';
import { ChallengeResponsesService } from './challenge-responses-service.ts';

interface ResponseStackOptions {
  /** The challenge's context hash. While it is empty, nothing is loaded. */
  readonly challenge: Signal<string>;
  /** Limits the stack to responses with this state. An empty text means all. */
  readonly approved: Signal<string>;
}

interface StackState {
  readonly responses: readonly StreamEntry<ChallengeResponseCard>[];
  readonly end: number;
}

/** The live list of a challenge's responses, with a position that follows its response. */
export function injectResponseStack({ challenge, approved }: ResponseStackOptions) {
  const { client } = inject(ChallengeResponsesService);
  const list = computed(() =>
    createClientStreamControl(
      request => client.streamResponsesControl(request),
      request => client.streamResponses(request),
      { ownerContextHash: challenge(), ...(approved() && { approved: approved() }) },
    ),
  );
  // Each open list uses one of the browser's few connections.
  effect(onCleanup => onCleanup(list().close));

  const entries = computed(() => list().entries());
  /** A response that is still loading already has a place. */
  const last = computed(() => Math.max(0, entries().length - (list().isFrontLoading() ? 0 : 1)));
  const index = linkedSignal<StackState, number>({
    source: () => ({ responses: entries(), end: last() }),
    computation: ({ responses, end }, previous) => {
      const shown = previous?.source.responses[previous.value]?.itemId;
      const place = shown ? responses.findIndex(({ itemId }) => itemId === shown) : -1;
      return place >= 0 ? place : Math.min(previous?.value ?? 0, end);
    },
  });

  /** The response to which the stack should move when it has loaded. */
  const wanted = signal('');
  effect(() => {
    const [hash, source] = [wanted(), list()];
    if (!hash || source.error()) return;
    const place = source.entries().findIndex(({ itemId }) => itemId === hash);
    const isDone = place >= 0 || source.frontExhausted();
    untracked(() => {
      if (!isDone) source.seekFront();
      else wanted.set('');
      if (place >= 0) index.set(place);
    });
  });

  return {
    list,
    entries,
    index: index.asReadonly(),
    /** Stays within the stack, even if the button is pressed faster than the page updates. */
    moveTo: (place: number): void => index.set(Math.min(place, last())),
    isSeeking: computed(() => !!wanted() && !list().error()),
    /** Loads more until the response is found. If it doesn't exist, the position stays. */
    seekTo: (responseContextHash: string): void => wanted.set(responseContextHash),
  };
}
