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
import { type StreamEntry, createClientStreamControl } from '#wire/live-list';
import { ChallengeResponsesService } from './challenge-responses-service.ts';

interface ResponseStackOptions {
  /** The challenge's context hash. While it is empty, nothing is loaded. */
  readonly challenge: Signal<string>;
  /** Narrows the stack to responses of one state; empty for all. */
  readonly approved: Signal<string>;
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
  const index = linkedSignal<readonly StreamEntry<ChallengeResponseCard>[], number>({
    source: entries,
    computation: (now, previous) => {
      const shown = previous?.source[previous.value]?.itemId;
      const place = shown ? now.findIndex(({ itemId }) => itemId === shown) : -1;
      return place >= 0 ? place : Math.min(previous?.value ?? 0, Math.max(0, now.length - 1));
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
    index,
    isSeeking: computed(() => !!wanted() && !list().error()),
    /** Reads on until the response is found. Stays where it is if there is none. */
    seekTo: (responseContextHash: string): void => wanted.set(responseContextHash),
  };
}
