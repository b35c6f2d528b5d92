import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';

/** `contextHash` belongs to the challenge. */
export const ChallengeSelector = 'Challenge' as PeopleSelectorHandle<
  'Challenge',
  'invite' | 'invited',
  { readonly contextHash: string }
>;
