/*
 * Builds the form that the people selector shows for a challenge, with one page that sends
 * invitations and a read-only list of people already invited. Both pages work on the `contextHash`
 * from the selector's data and go through the same invites service.
 */
import { inject } from '@angular/core';
import { ChallengeInvitesService } from '#app/community/challenge-data/challenge-invites-service.ts';
import type { DataOf } from '#app/shared/people-selector/people-selector-handle.ts';
import type { PeopleSelectorForm } from '#app/shared/people-selector/people-selector-form.ts';
import type { ChallengeSelector } from './challenge-selector.ts';
import { ChallengesMessages as messages } from './challenges-messages.ts';

/** Invites people to a challenge, and lists those who were already invited. */
export const ChallengeSelectorForm: PeopleSelectorForm<DataOf<typeof ChallengeSelector>> = ({
  data: { contextHash },
}) => {
  // Injected up front, since the page functions run later, outside the injection context.
  const invites = inject(ChallengeInvitesService);
  return {
    title: messages.CHALLENGE,
    pages: {
      invite: {
        text: {
          title: messages.INVITE,
          submit: messages.INVITE,
          done: 'invited',
          failed: messages.INVITE_FAILED,
        },
        async submitFn(people) {
          const hashes = people.map(({ personHash }) => personHash);
          // The service returns the hashes it could not invite. For people a and b with `['b']`
          // returned, `done` is `['a']` and b is listed as refused, with no way to override.
          const uninvited = await invites.invitePeopleToChallenge(contextHash, hashes);
          return {
            done: hashes.filter(hash => !uninvited.includes(hash)),
            refused: uninvited.map(personHash => ({
              personHash,
              code: 'CANNOT_OPEN',
              title: messages.CANNOT_OPEN,
              canOverride: false,
            })),
            snackbar: messages.INVITE_SUCCESS,
          };
        },
      },
      invited: {
        text: { title: messages.INVITED, submit: messages.INVITED },
        type: 'list',
        isReadOnly: true,
        async searchFn() {
          const people = await invites.fetchChallengeInvites(contextHash);
          // `flatMap` lets an entry without `personInfo` vanish by returning an empty array; a
          // missing email becomes an empty string.
          return people.flatMap(({ authorPersonView }) => {
            const { personInfo, personEmail = '' } = authorPersonView ?? {};
            if (!personInfo) return [];
            const { personHash, displayName, badgeRoleName: badge, studentId } = personInfo;
            return { personHash, displayName, badge, studentId, email: personEmail };
          });
        },
      },
    },
  };
};
