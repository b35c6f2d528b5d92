/*
 * Fills the main demo school with sample posts. Each one is saved as content, placed in a group or
 * in the whole school's feed, and then liked by some of the people who can read it there. The
 * groups and people must exist before this runs, because the likes come from them.
 */
import { create } from '@bufbuild/protobuf';
import { subHours } from 'date-fns/subHours';
import { PostInfoSchema } from '#generated/post';
import { place, save, seedContent } from '../content/content-store.ts';
import { groups, peopleIn } from '../groups/groups.ts';
import { isMainDemoSchool } from '../seed/is-main-demo-school.ts';
import { postKind } from './post.ts';

/** `id` is the post's context hash. */
const POSTS = [
  {
    id: 'new-beds',
    author: 'clara-whitlock',
    group: 'garden-club',
    hoursAgo: 3,
    likes: 12,
    title: 'The new beds are planted',
    body:
      '<p>Eighteen students filled three raised beds behind the library with lettuce, beans and sunflowers.</p>' +
      '<p>We meet again on Thursday at 3:15 pm to put up the bean poles. Bring gloves if you have them.</p>',
  },
  {
    id: 'library-hours',
    author: 'helen-marchetti',
    hoursAgo: 20,
    likes: 48,
    title: 'The library stays open longer',
    body: '<p>From next week the library is open until 5 pm, Monday to Thursday.</p>',
  },
  {
    id: 'robot-strategy',
    author: 'clara-whitlock',
    group: 'robotics-team',
    hoursAgo: 28,
    likes: 5,
    title: 'Our plan for the regional round',
    body: '<p>We go for the ramp first and leave the bridge. Keep this within the team.</p>',
  },
];

seedContent(school => {
  if (!isMainDemoSchool(school)) return;
  for (const { id, author, group, hoursAgo, likes, title, body } of POSTS) {
    const post = create(PostInfoSchema, { title, body });
    const content = save(school, postKind, { hash: author }, post, `${id}-content`);
    const owner = group ? ({ type: 'group', hash: group } as const) : ({ type: 'sorla' } as const);
    // Counted back from the time of seeding, so the posts keep their order and distance from each
    // other.
    const publishAt = subHours(school.seededAt, hoursAgo);
    const { placement } = place(school, content, owner, { contextHash: id, publishAt });
    // People whose membership is still pending aren't readers yet, so they can't have liked the
    // post.
    const readers = group
      ? peopleIn(school, groups(school).get(group)!).flatMap(([person, rank]) =>
          rank === 'PENDING' ? [] : [person],
        )
      : [...school.people.values()];
    // Takes the last readers in the list. With 5 likes and 3 readers, all 3 like the post. The
    // number must be at least 1, since slice(-0) returns everybody.
    for (const { hash } of readers.slice(-likes)) placement.likedBy.add(hash);
  }
});
