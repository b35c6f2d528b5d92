/*
 * Creates the reward catalogue of a school: filled from the seeded list, or empty if the school is
 * new. Seeded pictures are drawn as SVG and stored among the school's assets under the path that
 * the reward refers to. The resulting object is meant to be changed: `reward-calls.ts` adds and
 * deletes entries in `byId` and raises `lastId`.
 */
import type { PlainMessage } from '#domain/type/plain-message.ts';
import type { PointReward } from '#generated/points';
import { assets } from '../file-upload/assets.ts';
import { schoolData } from '../school.ts';

export type Reward = PlainMessage<PointReward>;

// prettier-ignore
const SEEDED: readonly (readonly [name: string, cost: number, description: string, outline: string])[] = [
  ['School pencil', 10, 'In the colors of your team.', 'M22 42l2-8 16-16 6 6-16 16zM36 22l6 6'],
  ['Sticker pack', 20, 'Five stickers from the art club.', 'M32 18l4 9 10 1-7 7 2 10-9-5-9 5 2-10-7-7 10-1z'],
  ['Front of the lunch line', 40, 'For you and a friend, on a day of your choice.', 'M20 22l10 10-10 10M33 22l10 10-10 10'],
  ['Pick the class playlist', 50, 'One lesson, your music.', 'M28 40V22l15-3v18M28 40a4 4 0 1 1-1-2M43 37a4 4 0 1 1-1-2'],
  ['Homework pass', 75, 'Skip one assignment. Not for tests or projects.', 'M22 18h20v28H22zM27 33l4 4 7-8'],
  ['Lunch with a teacher', 100, '', ''],
  ['School hoodie', 400, 'Collect it from the front office.', 'M26 20l-9 6 3 6 4-2v15h16V30l4 2 3-6-9-6q-6 6-12 0z'],
  ['Winter dance ticket', 150, 'Back next season.', 'M18 24h28v5a3 3 0 0 0 0 6v5H18v-5a3 3 0 0 0 0-6zM38 24v16'],
];
const FILLS = ['#1d47b9', '#85649e', '#1d7f94', '#b8485e'];

/**
 * Pads to three digits but never shortens: 7 gives RW-007 and 1000 gives RW-1000.
 */
export const rewardUuid = (id: number): string => `RW-${String(id).padStart(3, '0')}`;

/** The rewards by ID. */
export const rewards = schoolData(school => {
  const all = (school.isNew ? [] : SEEDED).map(
    ([name, pointCost, description, outline], index): Reward => {
      // Starts at 1, because an ID of 0 marks a new reward when one is saved.
      const id = index + 1;
      // An empty outline gives an empty path, and then no picture is stored.
      const imagePath = outline && `local-platform/assets/reward-${id}.svg`;
      const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256" viewBox="0 0 64 64"><path d="M0 0h64v64H0z" fill="${FILLS[index % FILLS.length]}"/><path d="${outline}" fill="none" stroke="#fff" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"/></svg>`;
      if (imagePath)
        assets(school).set(imagePath, { type: 'image/svg+xml', bytes: Buffer.from(svg) });
      // All but the last are active, so there is one inactive reward to show.
      const active = id < SEEDED.length;
      return { id, name, pointCost, description, imagePath, active, uuid: rewardUuid(id) };
    },
  );
  // The IDs run from 1 without gaps, so the length is also the highest ID.
  return { lastId: all.length, byId: new Map(all.map(reward => [reward.id, reward])) };
});
