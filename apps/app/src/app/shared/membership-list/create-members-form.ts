import type { PersonViewMinimal } from '#generated/person';
import type { PeopleSelectorPage, PeopleSelectorPerson } from '#app/shared/people-selector';
import { MembersFormMessages } from './membership-list-messages.ts';

type Member = Pick<
  PersonViewMinimal,
  'personHash' | 'displayName' | 'studentId' | 'grade' | 'badgeRoleName' | 'profileImageUrl'
>;

/** A list of people, wherever it is kept. */
interface Members {
  readonly list: () => Promise<readonly Member[]>;
  /** Answers who is on the list afterwards, of these at least. */
  readonly add: (people: readonly PeopleSelectorPerson[]) => Promise<readonly string[]>;
  readonly remove: (hashes: readonly string[]) => Promise<unknown>;
  /** Finds who can be added, where that is not everybody. */
  readonly search?: PeopleSelectorPage['searchFn'];
}

const hashesOf = (people: readonly PeopleSelectorPerson[]) => people.map(one => one.personHash);

/** The pages "add" and "remove" of the people selector. */
export function createMembersForm({ list, add, remove, search }: Members) {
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
        (await list())
          .map(member => ({ ...member, badge: member.badgeRoleName }))
          .sort((a, b) => a.displayName.localeCompare(b.displayName)),
      async submitFn(people) {
        await remove(hashesOf(people));
        return { done: hashesOf(people) };
      },
    },
  };
  return { pages };
}
