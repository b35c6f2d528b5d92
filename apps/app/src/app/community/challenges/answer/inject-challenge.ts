import { type Signal, computed, inject, resource } from '@angular/core';
import { ChallengeContentInfoService } from '#app/community/challenge-data';

/** Loads the challenge that an answer screen is about, by its content hash. */
export function injectChallenge(contentHash: Signal<string>) {
  const challenges = inject(ChallengeContentInfoService);
  const challenge = resource({
    params: contentHash,
    loader: ({ params }) => challenges.getContentInfo(params),
  });
  const contextHash = computed(() => (challenge.hasValue() ? challenge.value().contextHash : ''));
  return { challenge, contextHash };
}
