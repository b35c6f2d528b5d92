/*
 * Derives the color, the due date and the right to answer as signals that follow the card's view.
 * The function calls inject(), so it must run in an injection context, such as a field
 * initializer.
 */
import { type Signal, computed, inject } from '@angular/core';
import { format } from 'date-fns';
import { isChallengeOpen, mayAnswerChallenge } from '#domain/challenge/challenge-rules.ts';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import type { LongChallengeCardView, ShortChallengeCardView } from '#generated/content_view';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { challengeClrToHex } from '#app/community/challenge-data/challenge-colors.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';

export type ChallengeView = ShortChallengeCardView | LongChallengeCardView;

/** The values that all cards of a challenge derive from its view. */
export function injectChallengeFacts(content: Signal<ChallengeView>) {
  const now = injectNow(MINUTE);
  const permissions = inject(PermissionsService);
  const isOpen = computed(() => {
    // Read only for the dependency on the clock. Without it, a card left on the screen would stay
    // open past its due date, until its content changes.
    now();
    return isChallengeOpen(content().dueDate);
  });
  return {
    isOpen,
    color: computed(() => challengeClrToHex(content().color)),
    dueDate: computed(() => {
      // A challenge without a due date gives an empty text.
      const { dueDate } = content();
      return dueDate ? format(fromDate(dueDate), 'EEEE, MMM d') : '';
    }),
    canAnswer: computed(
      () =>
        isOpen() &&
        !content().hasResponded &&
        mayAnswerChallenge(permissions.actor, content().allowedRoles),
    ),
  };
}
