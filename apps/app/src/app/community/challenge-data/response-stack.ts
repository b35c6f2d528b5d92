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
  /** Narrows the stack to responses of one state; empty for all. */
  readonly approved: Signal<string>;
}

interface StackState {
  readonly responses: readonly StreamEntry<ChallengeResponseCard>[];
  readonly end: number;
}

/** The live list of a challenge's responses with a position that stays on its response. */
export function injectResponseStack({ challenge, approved }: ResponseStackOptions) {
  const { client } = inject(ChallengeResponsesService);
  const list = computed(() =>
    createClientStreamControl(
      request => client.streamResponsesControl(request),
      request => client.streamResponses(request),
      { ownerContextHash: challenge(), ...(approved() && { approved: approved() }) },
    ),
  );
  // Each open list holds one of the few connections that a browser has.
  effect(onCleanup => onCleanup(list().close));

  const entries = computed(() => list().entries());
  /** What is on its way has a place already. */
  const last = computed(() => Math.max(0, entries().length - (list().isFrontLoading() ? 0 : 1)));
  const index = linkedSignal<StackState, number>({
    source: () => ({ responses: entries(), end: last() }),
    computation: ({ responses, end }, previous) => {
      const shown = previous?.source.responses[previous.value]?.itemId;
      const place = shown ? responses.findIndex(({ itemId }) => itemId === shown) : -1;
      return place >= 0 ? place : Math.min(previous?.value ?? 0, end);
    },
  });

  /** The response that is being looked for, further down the list. */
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
    /** Stays within the stack, also when the button is pressed faster than the page follows. */
    moveTo: (place: number): void => index.set(Math.min(place, last())),
    isSeeking: computed(() => !!wanted() && !list().error()),
    /** Reads on until the response is found. Stays where it is if there is none. */
    seekTo: (responseContextHash: string): void => wanted.set(responseContextHash),
  };
}
