import { create } from '@bufbuild/protobuf';
import { startOfDay } from 'date-fns/startOfDay';
import { subDays } from 'date-fns/subDays';
import { toWallClock } from '#domain/program/wall-clock.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { PollInfoSchema } from '#generated/poll';
import { PostInfoSchema } from '#generated/post';
import { ProgramInfoSchema } from '#generated/program';
import { place, save, seedContent } from '../content/content-store.ts';
import type { Content } from '../content/placement.ts';
import { LIBRARY_PICTURES, pathOf } from '../libraries/library-pictures.ts';
import { pollKind } from '../polls/poll.ts';
import { postKind } from '../posts/post.ts';
import type { School } from '../school.ts';
import { isMainDemoSchool } from '../seed/is-main-demo-school.ts';
import { addContext } from './program-content.ts';
import { type Program, type ProgramItem, programs } from './programs.ts';

const { OWNER, MANAGER, DISTRICT_MANAGER, DISTRICT_LEADER } = SorlaRoleType;
const EVERYBODY = [OWNER, MANAGER, DISTRICT_MANAGER, DISTRICT_LEADER];
const DAY = 24 * 60 * 60 * 1000;
const SUPER_ADMIN = { hash: 'robin-vale' };

interface Plan {
  readonly hash: string;
  readonly title: string;
  readonly description: string;
  /**
   * The names of pictures in the library. In lists, the logo covers the middle of the banner, so
   * choose one with a centered motif.
   */
  readonly pictures: readonly [logo: string, banner: string];
  readonly isInactive?: boolean;
  readonly roles?: readonly string[];
  /**
   * How many days ago the program started in the main school. Undefined if the school doesn't use
   * it.
   */
  readonly startedDaysAgo?: number;
  /**
   * The items, each with its day in the program or, for a fixed date, the number of days from now.
   * A text with "?" is a poll.
   */
  readonly items: readonly (readonly [day: number, text: string, fixed?: 'fixed'])[];
}

const PLANS: readonly Plan[] = [
  {
    hash: 'kindness-weeks',
    title: 'Three weeks of kindness',
    description: '<p>A small task for every other day, and a poll to look back on each week.</p>',
    pictures: ['badge-heart', 'event-handshake'],
    startedDaysAgo: 9,
    items: [
      [1, 'Say thank you to somebody who does not expect it'],
      [5, 'Which kind word did you hear this week?'],
      [15, 'Write a note to a teacher'],
      [21, 'What will you keep doing?'],
    ],
  },
  {
    hash: 'first-days',
    title: 'The first days of school',
    description: '<p>Helps new students to find their way.</p>',
    pictures: ['badge-medal', 'event-bus'],
    items: [
      [1, 'Where to find your locker and your first class'],
      [2, 'How the lunch line works'],
      [3, 'How was your start?'],
    ],
  },
  {
    hash: 'leadership-notes',
    title: 'Notes for school leaders',
    description: '<p>For owners only: what to tell families, and when.</p>',
    pictures: ['badge-crown', 'event-chats-circle'],
    roles: [OWNER],
    items: [[1, 'Invite families to the open evening']],
  },
  {
    hash: 'safety-month',
    title: 'Safety month',
    description: '<p>Still being written.</p>',
    pictures: ['badge-fire', 'event-exam'],
    isInactive: true,
    items: [[30, 'The big safety quiz opens today', 'fixed']],
  },
];

function assetOf(name: string): string {
  return pathOf(LIBRARY_PICTURES.find(picture => picture.name === name)!);
}

function saveItem(school: School, hash: string, text: string): Content {
  if (!text.includes('?')) {
    const post = create(PostInfoSchema, { title: text, body: '<p>Tell us how it went.</p>' });
    return save(school, postKind, SUPER_ADMIN, post, hash);
  }
  const choice = ['A lot', 'Some', 'Nothing yet'].map((choiceText, index) => ({
    choiceId: index + 1,
    choiceText,
  }));
  const info = create(PollInfoSchema, {
    question: text,
    pollStyleId: 2,
    showResults: true,
    pollChoices: { case: 'listPollChoices', value: { choice } },
  });
  return save(school, pollKind, SUPER_ADMIN, { info, answers: new Map() }, hash);
}

function addProgram(school: School, plan: Plan): void {
  const { hash, title, description, pictures, isInactive, roles = EVERYBODY } = plan;
  const today = startOfDay(school.seededAt);
  const items = plan.items.map(([day, text, fixed], index): ProgramItem => {
    const content = saveItem(school, `${hash}-${index + 1}`, text);
    place(school, content, { type: 'program', hash });
    const offset = fixed ? toWallClock(today) + day * DAY : (day - 1) * DAY;
    return {
      contentHash: content.hash,
      holders: new Set([school]),
      offset,
      relativeOffset: !fixed,
    };
  });
  const info = create(ProgramInfoSchema, {
    title,
    description,
    logo: assetOf(pictures[0]),
    banner: [assetOf(pictures[1])],
    active: !isInactive,
    permittedRoleType: [...roles],
  });
  const program: Program = { hash, info, isDeleted: false, items };
  programs(school.region).catalogue.set(hash, program);
  if (plan.startedDaysAgo === undefined) return;
  const startDay = subDays(today, plan.startedDaysAgo);
  addContext(school, program, { hash: `${hash}-context`, programHash: hash, startDay });
}

seedContent(school => {
  if (!isMainDemoSchool(school)) return;
  for (const plan of PLANS) addProgram(school, plan);
});
