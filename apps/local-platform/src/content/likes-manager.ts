/*
 * Serves a live list of the people who like a piece of content. Each search checks again that the
 * caller may see the content, and fails with `NotFound` if not.
 */
import { LikesManager } from '#generated/services/likes_manager';
import { liveList } from '../lists/live-list.ts';
import { platformService } from '../platform-service.ts';
import { actorOf } from '../roles/actor-of.ts';
import { publicPersonView } from '../people/person-view.ts';
import { requireVisible } from './may-see.ts';

const access = { streamLikesPeople: 'signed in', streamLikesPeopleControl: 'signed in' } as const;

/** The people who like the filter's `contextHash`, the latest first. */
export const likesManager = platformService(LikesManager, access, school => {
  const { stream, control } = liveList(school, {
    find(caller, filter) {
      const wanted = filter?.keyValues['contextHash']?.values;
      const contextHash = wanted?.case === 'stringValue' ? wanted.value : '';
      const { likedBy } = requireVisible(actorOf(school, caller), contextHash);
      // Copies the likes before reversing, so the stored order stays as it is. A hash without a
      // person in the school is dropped.
      const people = [...likedBy].reverse().flatMap(hash => school.people.get(hash) ?? []);
      return people.map(publicPersonView);
    },
    // Identifies an entry by its person, who can like the content only once.
    idOf: ({ personHash }) => personHash,
    rules: { contextHash: () => true },
  });
  return { streamLikesPeople: stream, streamLikesPeopleControl: control };
});
