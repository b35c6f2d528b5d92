/*
 * Fills the main demo school with posts and comment threads. The threads are nested tuples, which
 * `seedThreads` walks from the top down, because a comment's hash, time and owner derive from the
 * placement of its parent. Numbers, times and likes are computed from position and text instead of
 * chance, so a seeding gives the same hashes each time. Tests name these hashes, so new threads
 * belong at the end of a list.
 */
import { create } from '@bufbuild/protobuf';
import { addMinutes } from 'date-fns/addMinutes';
import { subHours } from 'date-fns/subHours';
import { type PostInfo, PostInfoSchema } from '#generated/post';
import { contentStore, place, save, seedContent } from '../content/content-store.ts';
import type { Placement } from '../content/placement.ts';
import { postKind } from '../posts/post.ts';
import '../posts/seed-posts.ts';
import type { School } from '../school.ts';
import { isMainDemoSchool } from '../seed/is-main-demo-school.ts';
import { commentKind } from './comment-manager.ts';

/**
 * The author's hash and the text, followed by the replies. A comment without text is a deleted one.
 */
type Thread = readonly [author: string, text: string, ...replies: Thread[]];

const mention = (hash: string, name: string) => `<sl-mention hash="${hash}">@${name}</sl-mention>`;

// prettier-ignore
const GARDEN: readonly Thread[] = [
  ['amara-okonkwo', 'The red lettuce is ours. We started it from seed in March.'],
  ['theo-lindqvist', 'Who is watering over the long weekend?',
    ['oskar-brandt', 'I am in on Saturday and will do all three beds.'],
    ['clara-whitlock', `Thank you, ${mention('oskar-brandt', 'Oskar Brandt')}. I will take Monday.`]],
  ['kofi-mensah', 'I can bring two more watering cans.'],
];

// prettier-ignore
const SPIRIT_WEEK: readonly Thread[] = [
  ['mei-tanaka', 'Pyjama day, please!', ['sam-bellweather', 'Yes! With slippers.'], ['dele-adeyemi', 'Slippers are fine indoors.']],
  ['mateo-vargas', 'Teachers against students in volleyball.', ['clara-whitlock', 'Careful what you wish for.']],
  ['leila-haddad', 'A day where everybody dresses as a book character.', ['helen-marchetti', 'The library would love to help.']],
  ['zuri-kamau', 'Could we have a talent show at lunch?', ['ingrid-halvorsen', `We will ask ${mention('dele-adeyemi', 'Dele Adeyemi')} about the stage.`], ['dele-adeyemi', 'It is free on Wednesday.']],
  ['ivo-petrov', 'Crazy hat day.'],
  ['kofi-mensah', 'Each grade wears its own colour.', ['amara-okonkwo', 'Grade 7 takes green.']],
  ['theo-lindqvist', 'Anything but a backpack day. I will bring a bucket.'],
  ['sam-bellweather', '', ['noor-al-sayed', 'Last year’s prizes are still in the office.']],
  ['amara-okonkwo', 'A food drive, with points for the class that brings the most.', ['ravi-menon', 'We can put boxes in the main hall.']],
  ['mei-tanaka', `Twin day! ${mention('zuri-kamau', 'Zuri Kamau')} will you be mine?`, ['zuri-kamau', 'Of course.']],
  ['noor-al-sayed', 'Decades day: every hallway gets one.'],
  ['leila-haddad', 'Can we decorate the classroom doors again?'],
  ['mateo-vargas', 'Music between classes on Friday.'],
  ['kofi-mensah', 'When do we vote?', ['ingrid-halvorsen', 'On Friday, in homeroom.']],
];

/** Places a post in the Sorla's feed. `id` is its context hash. */
export function seedPost(
  school: School,
  id: string,
  [author, hoursAgo]: readonly [string, number],
  post: Partial<Pick<PostInfo, 'title' | 'body' | 'asset'>>,
): Placement {
  const data = create(PostInfoSchema, post);
  const content = save(school, postKind, { hash: author }, data, `${id}-content`);
  // The hours count back from the time of seeding: 30 puts "spirit-ideas" a day and six hours
  // before it.
  const options = { contextHash: id, publishAt: subHours(school.seededAt, hoursAgo) };
  return place(school, content, { type: 'sorla' }, options).placement;
}

/**
 * The context hashes are numbered: "new-beds-2-1" is the first reply to the second comment on
 * "new-beds".
 */
export function seedThreads(school: School, parent: Placement, threads: readonly Thread[]): void {
  // A parent that is owned by a context is itself a comment, so its replies follow every 4
  // minutes, and comments on a post every 25. "spirit-ideas-10" comes 10 * 25 = 250 minutes after
  // the post, and its first reply 4 minutes later.
  const minutesApart = parent.owner.type === 'context' ? 4 : 25;
  for (const [author, text, ...replies] of threads) {
    // Relies on `place` adding the new comment to the parent's children. Otherwise all siblings
    // would get the number 1 and the same hash.
    const number = parent.children.length + 1;
    const contextHash = `${parent.contextHash}-${number}`;
    const publishAt = addMinutes(parent.publishAt, number * minutesApart);
    const comment = save(school, commentKind, { hash: author }, text);
    const owner = { type: 'context', hash: parent.contextHash } as const;
    const { placement } = place(school, comment, owner, { contextHash, publishAt });
    // The deleted comment is placed first and so keeps its number, and its replies can still hang
    // below it.
    if (!text) placement.state = 'deleted';
    // The authors of the next siblings like the comment, 0 to 4 of them by the length of the text.
    // "Crazy hat day." is comment 5 and has 14 characters, so 14 % 5 = 4 and the authors of
    // comments 6 to 9 like it. Near the end of the list there are fewer, and an author who occurs
    // twice counts once in the set.
    for (const [fan] of threads.slice(number, number + (text.length % 5))) {
      placement.likedBy.add(fan);
    }
    seedThreads(school, placement, replies);
  }
}

seedContent(school => {
  if (!isMainDemoSchool(school)) return;
  // "new-beds" must have been placed before this runs, since `seedThreads` reads its owner and
  // time at once.
  seedThreads(school, contentStore(school).placements.get('new-beds')!, GARDEN);

  const spiritWeek = seedPost(school, 'spirit-ideas', ['ingrid-halvorsen', 30], {
    title: 'Your ideas for Spirit Week',
    body:
      '<p>The student council collects themes until Thursday. Last year’s are at https://news.example.org/spirit-week</p>' +
      '<p>Write yours below, and like the ones that you want most.</p>',
  });
  seedThreads(school, spiritWeek, SPIRIT_WEEK);

  const exams = seedPost(school, 'exam-rooms', ['helen-marchetti', 52], {
    title: 'Rooms for the spring exams',
    body: '<p>Grade 8 writes in the gym, Grades 6 and 7 in their homerooms. Teachers, please confirm your slots below.</p>',
  });
  // Students can read this post but not comment on it or reply below it. The comment tests use it
  // for both refusals.
  exams.content.commentingRoles = ['TEACHER'];
  seedThreads(school, exams, [['dele-adeyemi', 'I will take the gym on Tuesday morning.']]);
});
