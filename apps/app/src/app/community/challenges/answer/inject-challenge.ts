/*
 * Supplies an answer screen with one challenge, its context hash and the right to answer, all
 * derived from a content hash signal. When that signal changes, the resource loads again and the
 * computed values follow. The function calls `inject`, so it needs an injection context.
 */
import { type Signal, computed, inject, resource } from '@angular/core';
import { isChallengeOpen, mayAnswerChallenge } from '#domain/challenge/challenge-rules.ts';
import { toDate } from '#domain/date/proto-date-converters.ts';
import { ChallengeContentInfoService } from '#app/community/challenge-data/challenge-content-info-service.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';

/** Loads the challenge of an answer screen by its content hash. */
export function injectChallenge(contentHash: Signal<string>) {
  const challenges = inject(ChallengeContentInfoService);
  const contents = inject(ContentDataCacheService);
  const permissions = inject(PermissionsService);
  // Gives false when no content comes back or its view is another kind of card. The hash is read
  // at call time, not captured once.
  const readHasResponded = async () => {
    const view = (await contents.retrieveContent({ contentHash: contentHash() }))?.view;
    return view?.case === 'longChallengeCard' && view.value.hasResponded;
  };
  const challenge = resource({
    params: contentHash,
    loader: async ({ params }) => {
      const [record, hasResponded] = await Promise.all([
        challenges.getContentInfo(params),
        readHasResponded(),
      ]);
      return { ...record, hasResponded };
    },
  });
  // Reading `value()` of a failed resource throws, hence the `hasValue()` check here and in
  // `canAnswer`. If either request fails, the hash is empty and answering is refused.
  const contextHash = computed(() => (challenge.hasValue() ? challenge.value().contextHash : ''));
  /**
   * False if the challenge has ended or the person has already answered it, as may happen after
   * following a link.
   */
  const canAnswer = computed(() => {
    if (!challenge.hasValue()) return false;
    const { allowedRoles, dueDate, hasResponded } = challenge.value();
    const isOpen = isChallengeOpen(dueDate ? toDate(dueDate) : undefined);
    return isOpen && !hasResponded && mayAnswerChallenge(permissions.actor, allowedRoles);
  });
  return { challenge, contextHash, canAnswer, readHasResponded };
}
