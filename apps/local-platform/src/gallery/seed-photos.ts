import { readFileSync } from 'node:fs';
import { subMinutes } from 'date-fns/subMinutes';
import { ModerationReason } from '#domain/moderation/moderation-reason.ts';
import { seedContent } from '../content/content-store.ts';
import { assets } from '../file-upload/assets.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { storeSvg } from '../home/seed-pictures.ts';
import { moderate } from '../moderation/moderate.ts';
import { recordStep } from '../moderation/moderation-cases.ts';
import type { School } from '../school.ts';
import { createRandom } from '../seed/create-random.ts';
import { isMainDemoSchool } from '../seed/is-main-demo-school.ts';
import { drawPhoto } from './draw-photo.ts';
import { type Photo, addPhoto } from './photos.ts';

const COUNT = 150;
const DAYS = 20;
const MINUTES_A_DAY = 24 * 60;

const AUTHORS = [
  'clara-whitlock',
  'dele-adeyemi',
  'oskar-brandt',
  'ingrid-halvorsen',
  'amara-okonkwo',
];
const FACES = ['amara-okonkwo', 'theo-lindqvist', 'kofi-mensah', 'mei-tanaka', 'leila-haddad'];
const EVERYBODY = [
  ...[...FACES, 'zuri-kamau', 'sam-bellweather', 'ivo-petrov', 'mateo-vargas', 'noor-al-sayed'],
  ...['ingrid-halvorsen', 'clara-whitlock'],
];

/**
 * The description of a photo, the group or past event in its tags, and how often it is used
 * compared with the others.
 */
const MOTIFS: readonly (readonly [string, Partial<Pick<Photo, 'groups' | 'contents'>>, number])[] =
  [
    ['Rehearsal in the music room', {}, 3],
    ['A quiet morning on the courtyard', {}, 3],
    ['The seedlings have grown again', { groups: ['garden-club'] }, 2],
    ['Testing the new arm', { groups: ['robotics-team'] }, 1],
    ['Ice cream for everybody', { contents: ['ice-cream-social-content'] }, 2],
    ['Track practice', {}, 2],
  ];
const DECK = MOTIFS.flatMap(([text, tags, times]) =>
  Array.from({ length: times }, () => ({ description: text, ...tags })),
);

seedContent(school => {
  if (!isMainDemoSchool(school)) return;
  const random = createRandom('gallery');
  const photos = Array.from({ length: COUNT }, (_, index): Photo => {
    const people = index === 2 ? EVERYBODY : FACES.slice(random.below(3), 2 + random.below(4));
    const uuid = `photo-${index}`;
    const path = storeSvg(school, uuid, drawPhoto(uuid, people.slice(0, 5)));
    const age = ((index + 0.5) * DAYS * MINUTES_A_DAY) / COUNT;
    return {
      groups: [],
      contents: [],
      ...random.pick(DECK),
      uuid,
      people,
      state: 'live',
      authorHash: random.pick(AUTHORS),
      image: imageInfoOf(school, path),
      addedAt: subMinutes(school.seededAt, Math.round(age)),
    };
  });
  reportOne(school, photos[5]!);
  const all = [...photos.slice(0, 8), blockedPhoto(school, photos[8]!), ...photos.slice(8)];
  for (const photo of all.reverse()) addPhoto(school, photo);
});

function reportOne(school: School, { uuid, addedAt }: Photo): void {
  recordStep(
    school,
    { galleryPhotoUuid: uuid },
    {
      status: 'REPORTED',
      personHash: 'noor-al-sayed',
      reasonIndex: ModerationReason.CONTENT,
      time: addedAt,
    },
  );
}

function blockedPhoto(school: School, like: Photo): Photo {
  const path = 'local-platform/assets/flagged-photo.png';
  const file = new URL('../../samples/flagged-picture.png', import.meta.url);
  assets(school).set(path, { type: 'image/png', bytes: new Uint8Array(readFileSync(file)) });
  const uuid = 'photo-blocked';
  const { findings } = moderate(school, '', [path]);
  const { reasonIndex = 0 } = findings[0] ?? {};
  const step = { status: 'BLOCKED', findings, reasonIndex, time: like.addedAt } as const;
  recordStep(school, { galleryPhotoUuid: uuid }, step);
  const image = imageInfoOf(school, path);
  return { ...like, uuid, image, description: 'The banner of our stand', state: 'blocked' };
}
