import { inject } from '@angular/core';
import type { PersonViewMinimal } from '#generated/person';
import { PeopleFacade } from '#app/shared/people-data/people-facade.ts';
import type { PeopleSelectorPage } from '#app/shared/people-selector/people-selector-form.ts';
import type { PeopleSelectorPerson } from '#app/shared/people-selector/people-selector-person.ts';
import { MembersFormMessages } from './membership-list-messages.ts';

type Member = Pick<
  PersonViewMinimal,
  'personHash' | 'displayName' | 'studentId' | 'grade' | 'badgeRoleName' | 'profileImageUrl'
>;

/** Access to a list of people, wherever it is stored. */
interface Members {
  readonly list: () => Promise<readonly Member[]>;
  /**
   * Resolves to the people who are on the list afterwards, or at least to those of them who were
   * added.
   */
  readonly add: (people: readonly PeopleSelectorPerson[]) => Promise<readonly string[]>;
  readonly remove: (hashes: readonly string[]) => Promise<unknown>;
  /** Finds the people who can be added. Defaults to everybody. */
  readonly search?: PeopleSelectorPage['searchFn'];
}

const hashesOf = (people: readonly PeopleSelectorPerson[]) => people.map(one => one.personHash);

/** Creates the people selector's pages "add" and "remove". Call it in an injection context. */
export function createMembersForm({ list, add, remove, search }: Members) {
  const peopleFacade = inject(PeopleFacade);

  /**
   * Adds the members' e-mail addresses, which only their details contain, so that the search finds
   * them.
   */
  async function addEmails(members: readonly Member[]) {
    const hashes = members.map(({ personHash }) => personHash);
    const details = await peopleFacade.getPeopleDetails(hashes);
    const emails = new Map(details.map(({ personHash, email }) => [personHash, email]));
    return members.map(member => ({ ...member, email: emails.get(member.personHash) ?? '' }));
  }

  const pages: Record<'add' | 'remove', PeopleSelectorPage> = {
    add: {
      text: MembersFormMessages.ADD,
      ...(search && { searchFn: search }),
      refusalTexts: { NOT_ALLOWED: { message: MembersFormMessages.NOT_ALLOWED } },
      async submitFn(people) {
        const members = new Set(await add(people));
        return {
          done: hashesOf(people).filter(hash => members.has(hash)),
          refused: hashesOf(people)
            .filter(hash => !members.has(hash))
            .map(personHash => ({ personHash, code: 'NOT_ALLOWED', canOverride: false })),
        };
      },
    },
    remove: {
      text: MembersFormMessages.REMOVE,
      type: 'list',
      filters: [],
      searchFn: async () =>
        (await addEmails(await list())).map(member => ({
          ...member,
          badge: member.badgeRoleName,
        })),
      async submitFn(people) {
        await remove(hashesOf(people));
        return { done: hashesOf(people) };
      },
    },
  };
  return { pages };
}
