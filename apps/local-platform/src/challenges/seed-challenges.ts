/*
 * Fills the main demo school with challenges and student responses. Each plan becomes one placed
 * challenge, followed by its answers, which are spread over the time between its publication and
 * the start of the platform. Texts, pictures, backgrounds and approval states are computed from
 * the position of the student in the list, not drawn at random. The plans take their students from
 * separate stretches of one list, so the order and the counts in `PLANS` matter.
 */
import { type MessageInitShape, create } from '@bufbuild/protobuf';
import { addDays } from 'date-fns/addDays';
import { addHours } from 'date-fns/addHours';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import {
  type ChallengeInfo,
  ChallengeInfoSchema,
  ChallengeResponseInfoSchema,
} from '#generated/challenge';
import { place, save, seedContent } from '../content/content-store.ts';
import { drawGarden, storeMotif, storeSvg } from '../home/seed-pictures.ts';
import { peopleAtStart } from '../people/people-at-start.ts';
import type { Person, School } from '../school.ts';
import { isMainDemoSchool } from '../seed/is-main-demo-school.ts';
import { SCHOOL_PLANS } from '../seed/school-plans.ts';
import { type ChallengeData, challengeKind, newChallenge, responseKind } from './challenge.ts';

interface ChallengePlan {
  /** The context hash. */
  readonly id: string;
  /**
   * The person hash under which the challenge is saved.
   */
  readonly author: string;
  /**
   * Without a group the challenge is placed with the owner type `sorla`.
   */
  readonly group?: string;
  /**
   * Counted back from `seededAt`. It also sets the span for the answers, which is one hour
   * shorter: 52 hours ago leaves 51 hours.
   */
  readonly hoursAgo: number;
  /** Relative to the start of the platform. */
  readonly dueInDays?: number;
  /**
   * Plain initial values, not a finished message, because `seedChallenge` spreads them over its
   * defaults.
   */
  readonly info: Exclude<MessageInitShape<typeof ChallengeInfoSchema>, ChallengeInfo>;
  /**
   * May be empty only if `responseCount` is 0, since the texts are picked with a remainder by this
   * length.
   */
  readonly responses: readonly string[];
  /** The number of further students who respond. Each uses one of the texts. */
  readonly responseCount: number;
  readonly invitedCount?: number;
}

/**
 * The lengths of these three lists are written as 6, 5 and 4 where an item is picked, so a longer
 * or shorter list needs a new divisor there.
 */
const BACKGROUNDS = ['sparkle', 'heart', 'cloud', 'leaf', 'planet', 'waves'];
const COLORS = ['#43c2ec', '#a7e473', '#f4ec60', '#eb8b44', '#9b7de1'];
const PHOTO_MOTIFS = ['flower-tulip', 'leaf', 'paw-print', 'sun'];

/**
 * A plan's position decides which students it gets, 45 places further on for each plan. Responders
 * and invited people together must fit in those 45. The first plan uses places 0 to 43.
 */
const PLANS: readonly ChallengePlan[] = [
  {
    id: 'signs-of-spring',
    author: 'clara-whitlock',
    hoursAgo: 52,
    dueInDays: 5,
    info: {
      title: 'Signs of spring',
      body: '<p>Find something on the school grounds that shows spring is here. Take one photo and tell us where you found it. Look, but don’t touch.</p>',
      type: 'IMAGE',
      color: 'GREEN',
      pointValue: 25,
      requiresApproval: true,
      banner: { case: 'bannerHash', value: 'challenge-header-mountains' },
      badge: { case: 'badgeHash', value: 'badge-lightbulb' },
    },
    responses: [
      'The sunflowers behind the library. They were not there last week.',
      'Tulips by the north gate, before anybody was at school.',
      'The first leaves on the old oak. I had to climb the bleachers for this one.',
      'Paw prints in the mud next to the pond. We think that it was a fox.',
      'Sun on the courtyard wall at 8 in the morning. It is finally warm enough to sit there.',
      'Our raised bed. The small green dots are beans.',
    ],
    responseCount: 39,
    invitedCount: 25,
  },
  {
    id: 'six-word-story',
    author: 'dele-adeyemi',
    hoursAgo: 100,
    info: {
      title: 'A story in six words',
      body: '<p>Tell a whole story in exactly six words, and pick a background that fits.</p>',
      color: 'PURPLE',
      pointValue: 10,
      banner: { case: 'bannerHash', value: 'challenge-header-puzzle-piece' },
    },
    responses: [
      'Missed the bus. Met my friend.',
      'The lost cello bow came home.',
      'We planted one seed. It listened.',
      'Last match. Last minute. First goal.',
      'Grandma’s recipe, and no one left.',
    ],
    responseCount: 18,
  },
  {
    id: 'kind-deeds',
    author: 'helen-marchetti',
    hoursAgo: 400,
    dueInDays: -3,
    info: {
      title: 'One kind deed',
      body: '<p>What did somebody do for you this week?</p>',
      color: 'ORANGE',
      banner: { case: 'bannerHash', value: 'challenge-header-target' },
    },
    responses: ['A sixth grader carried my tray.', 'My lab partner waited for me in the rain.'],
    responseCount: 9,
  },
  {
    id: 'your-term',
    author: 'clara-whitlock',
    hoursAgo: 210,
    dueInDays: 12,
    info: {
      title: 'How is your term going?',
      body: '<p>Only your teachers read what you write here.</p>',
      privacy: 'PRIVATE',
      color: 'BLUE',
      commentsAllowed: false,
    },
    responses: ['Better than the last one.', 'I would like more time for the science project.'],
    responseCount: 7,
  },
  {
    id: 'garden-before-after',
    author: 'clara-whitlock',
    group: 'garden-club',
    hoursAgo: 75,
    dueInDays: 9,
    info: {
      title: 'Before and after',
      body: '<p>Show us a corner of the garden that you have changed.</p>',
      type: 'IMAGE',
      color: 'YELLOW',
    },
    responses: [],
    responseCount: 0,
  },
];

/** Returns the state of the nth response to a challenge that needs approval. */
function stateAt(index: number): string {
  // Must come before the test for 3, because 9 is divisible by 3 as well. With 39 responses, 9, 19
  // and 29 are declined, 12 others such as 0, 3 and 6 wait, and 24 are approved.
  if (index % 10 === 9) return 'DENIED';
  return index % 3 === 0 ? 'PENDING' : 'APPROVED';
}

/**
 * Places the challenge first and its responses afterwards, because they name it as their owner and
 * a reward looks the challenge up through that owner.
 */
function seedChallenge(school: School, plan: ChallengePlan, students: readonly Person[]): void {
  const { id, author, group, hoursAgo, dueInDays, responses, responseCount } = plan;
  // Later spreads win, so a plan overrides the defaults. The test for undefined lets 0 count as a
  // due date, and -3 gives a challenge that is already over.
  const info = create(ChallengeInfoSchema, {
    type: 'TEXT',
    privacy: 'PUBLIC',
    commentsAllowed: true,
    ...plan.info,
    ...(dueInDays !== undefined && { dueDate: toDateTime(addDays(school.seededAt, dueInDays)) }),
  });
  const data: ChallengeData = newChallenge(info);
  const publishAt = addHours(school.seededAt, -hoursAgo);
  // Starts halfway through the responders, so that some invited people have answered and others
  // haven't. With 39 responses and 25 invitations, 19.5 is cut to 19 and places 19 to 43 are
  // invited: 20 who answered and 5 who didn't.
  for (const { hash } of students.slice(responseCount / 2).slice(0, plan.invitedCount ?? 0)) {
    data.invited.set(hash, publishAt);
  }
  place(
    school,
    save(school, challengeKind, { hash: author }, data, `${id}-content`),
    group ? { type: 'group', hash: group } : { type: 'sorla' },
    { contextHash: id, publishAt },
  );

  const isPhoto = info.type === 'IMAGE';
  const respond = (personHash: string, body: string, index: number, state: string) => {
    // Odd positions get a plain color and even ones a picture. The same test on `index` below must
    // agree with this one, or a color would be stored as a picture hash.
    const background = index % 2 ? COLORS[index % 5]! : `challenge-bg-${BACKGROUNDS[index % 6]!}`;
    const response = create(ChallengeResponseInfoSchema, {
      body,
      type: info.type,
      privacy: 'PUBLIC',
      approved: state,
      ...(isPhoto
        ? { assetPath: photoAt(school, index) }
        : {
            background:
              index % 2
                ? { case: 'backgroundColor', value: background }
                : { case: 'backgroundBannerHash', value: background },
          }),
    });
    const content = save(school, responseKind, { hash: personHash }, response);
    // The hash joins challenge and person, so a person can have only one seeded response to a
    // challenge.
    const options = {
      contextHash: `${id}-${personHash}`,
      publishAt: addHours(publishAt, ((index + 1) * (hoursAgo - 1)) / (responseCount + 1)),
    };
    // Placing an approved response rewards whoever isn't on this list yet.
    if (state === 'APPROVED') data.rewarded.set(personHash, options.publishAt);
    place(school, content, { type: 'context', hash: id }, options);
  };
  // The texts repeat in turn: with six of them, position 6 uses the first again. A count of 0
  // leaves no student, so an empty list of texts is never read.
  students.slice(0, responseCount).forEach(({ hash }, index) => {
    const body = responses[index % responses.length]!;
    respond(hash, body, index, info.requiresApproval ? stateAt(index) : 'APPROVED');
  });
  // One more answer that waits for approval. Its position is 39, the first after the others, which
  // puts it 40 * 51 / 40 = 51 hours after publication, one hour before the start.
  if (id === 'signs-of-spring') {
    const body = 'The garden, from the library window. I took the photo from inside.';
    respond('theo-lindqvist', body, responseCount, 'PENDING');
  }
}

/**
 * Odd positions step through the motifs: 1, 3, 5 and 7 give items 0 to 3. Even ones draw a garden,
 * so position 2 stores `spring-2` from `drawGarden(3)`.
 */
const photoAt = (school: School, index: number): string =>
  index % 2
    ? storeMotif(school, PHOTO_MOTIFS[(index >> 1) % 4]!)
    : storeSvg(school, `spring-${index % 7}`, drawGarden(1 + (index % 7)));

seedContent(school => {
  const [mapleRidge] = SCHOOL_PLANS.USA;
  if (!isMainDemoSchool(school)) return;
  // Students named in the school plan are left out, so they get no generated answers.
  const named = new Set(mapleRidge!.named.map(({ name }) => name));
  const students = peopleAtStart(school).filter(
    ({ role, firstName, lastName }) => role === 'STUDENT' && !named.has(`${firstName} ${lastName}`),
  );
  for (const [index, plan] of PLANS.entries()) {
    // Starts at 0, 45, 90, 135 and 180 for the five plans, which keeps a student from answering
    // two of them.
    seedChallenge(school, plan, students.slice(index * 45));
  }
});
