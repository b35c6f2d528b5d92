/*
 * Describes the archive form as data for the people selector, with a single page called add.
 * Before submitting, confirm asks LastOwnerService whether the chosen people can leave and only
 * then supplies the warning. After that, submitFn archives them and splits the answer into done
 * and refused.
 */
import { inject } from '@angular/core';
import { SystemAlertModalHangTime } from '#ui/alert-modal/system-alert-modal-data.ts';
import type { PeopleSelectorForm } from '#app/shared/people-selector/people-selector-form.ts';
import { PeopleImportService } from '../import/people-import-service.ts';
import { LastOwnerService } from '../last-owner-service.ts';
import { ArchiveMessages as messages } from './archive-messages.ts';

/** Archives the people who are chosen in the people selector. */
export const ArchiveSelectorForm: PeopleSelectorForm = ({ collectionSearch }) => {
  // Both services are injected up front, because the callbacks below run later, outside the
  // injection context.
  const bulk = inject(PeopleImportService);
  const lastOwner = inject(LastOwnerService);
  return {
    title: messages.TITLE,
    pages: {
      add: {
        text: {
          title: messages.ARCHIVE,
          submit: messages.ARCHIVE,
          done: messages.DONE,
          failed: messages.FAILED,
        },
        searchFn: (kind, filterState) => collectionSearch(kind, filterState, true),
        async confirm(people) {
          // If this is false, confirm returns false instead of the texts of a warning.
          const canLeave = await lastOwner.canLeave(people.map(({ personHash }) => personHash));
          return (
            canLeave && {
              heading: messages.ARCHIVE,
              message: messages.WARNING(people.length),
              subMessage: messages.NAMES(people.map(({ displayName }) => displayName)),
              isDestructive: true,
            }
          );
        },
        progress: { heading: messages.STARTED_HEADING, message: messages.STARTED_MESSAGE },
        refusalTexts: { REFUSED: { message: messages.REFUSED } },
        async submitFn(people) {
          // The answer lists only the refused people, so it is keyed by hash for the lookup below.
          const refused = new Map(
            (await bulk.archivePeople(people)).map(one => [one.personHash, one.reason]),
          );
          // Whoever is not refused counts as done: with A, B and C chosen and B refused, done is A
          // and C. A reason is passed on as the message; without one, the key is left out.
          return {
            done: people.map(one => one.personHash).filter(hash => !refused.has(hash)),
            refused: [...refused].map(([personHash, reason]) => ({
              personHash,
              code: 'REFUSED',
              canOverride: false,
              ...(reason && { message: reason }),
            })),
            success: {
              title: messages.SUCCESS_HEADING,
              subTitle: messages.SUCCESS_MESSAGE,
              closeTimeout: SystemAlertModalHangTime.SHORT,
            },
          };
        },
      },
    },
  };
};
