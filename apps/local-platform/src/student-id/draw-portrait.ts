import { createRandom } from '../seed/create-random.ts';
import { FIRST_NAMES } from '../seed/names.ts';

/** The shapes of the hair behind and in front of the head. */
const HAIR = {
  short: {
    front:
      'M32 40c-1.5-13 5-21.5 16.5-21.5C59 18.5 65.5 26 64 40c-1.6-1-2-4.5-3.4-8.5-4.6.8-10-.2-14.6-3-2.8 3-6.6 5-10.4 5.3C34.2 36 33.6 39 32 40z',
  },
  cropped: {
    front:
      'M32 38.5C31.5 25 38 18 48 18s16.5 7 16 20.5c-1.4-1.5-1.8-5-3-8C57.5 28.5 53 28 48 28s-9.5.5-13 2.5c-1.2 3-1.6 6.5-3 8z',
  },
  curly: {
    front:
      'M28 30a7 7 0 0 1 7-7 7.5 7.5 0 0 1 10-7.5 7.5 7.5 0 0 1 12-.5 7 7 0 0 1 10.5 11A5 5 0 0 1 66 37c-3 2.5-6-1-6.5-5H37c-.5 5-5 8-8.5 5.500A5 5 0 0 1 28 30z',
  },
  long: {
    back: 'M29 40c-1.5-14 7-22.5 19-22.5S68.5 26 67 40c-.6 8 1.5 20 5 30-7 3-14 3-18 1H42c-4 2-11 2-18-1 3.5-10 5.6-22 5-30z',
    front:
      'M31.5 44c-2-16 4-26 16.5-26s18.5 10 16.5 26c-2-5-3.5-10-8-14.5C52 29 47 27 44 24c-2 6-9 10-12.5 20z',
  },
  bobbed: {
    back: 'M28.5 42C27 26 36 17.5 48 17.5S69 26 67.5 42c-.4 6-.5 12-2 17-5 2-10 1-13 0h-9c-3 1-8 2-13 0-1.5-5-1.6-11-2-17z',
    front:
      'M31.8 41c-1.3-14 5-22.5 16.2-22.5S65.5 27 64.2 41c-1.4-3-2-6-3.2-9.5-8 .8-18 .8-26 0-1.2 3.5-1.8 6.5-3.2 9.5z',
  },
  locks: {
    back: 'M28.5 38C28 24 36 16.5 48 16.5S68 24 67.5 38c0 9 .8 17 1.2 24h-5.2l-.7-6-1 8h-5l-.8-6h-16l-.8 6h-5l-1-8-.7 6h-5.2c.4-7 1.2-15 1.2-24z',
    front:
      'M32 41c-1.5-14 5-22.5 16-22.5S65.5 27 64 41c-1.6-2.5-2.4-6-3.4-9.5l-4 2-3-4-5.6 3-5.5-3-3 4-4-2C34.4 35 33.6 38.5 32 41z',
  },
  round: {
    back: 'M24.5 35a23.5 23.5 0 1 1 47 0 23.5 23.5 0 0 1-47 0z',
    front:
      'M32.5 39C32 28 39 23.5 48 23.5S64 28 63.5 39c3-2 4-6 3-11-2-9-9.5-13.5-18.5-13.5S31.5 19 29.5 28c-1 5 0 9 3 11z',
  },
  bun: {
    back: 'M40 14.500a8 8 0 1 1 16 0 8 8 0 0 1-16 0z',
    front:
      'M32 40c-1.5-13 4.5-22 16-22s17.5 9 16 22c-1.5-4-3-8.5-6-11.5-6 1.5-14 1.5-20 0-3 3-4.5 7.5-6 11.5z',
  },
  scarf: {
    back: 'M27 44c-2-17 8-28.5 21-28.5S71 27 69 44c-.7 9 2 17 5 24-8 8-17 11-26 11s-18-3-26-11c3-7 5.7-15 5-24z',
    front:
      'M27.5 44C26 26 35 15.5 48 15.5S70 26 68.5 44c-1 12-9 27-20.5 32-11.5-5-19.5-20-20.5-32zm7.5-3c0 11 6 20 13 20s13-9 13-20c0-9.5-5-15.5-13-15.5S35 31.5 35 41z',
  },
} satisfies Record<string, { back?: string; front: string }>;

const NECK = 'M39.5 56h17v14c0 4-3.6 8-8.5 8s-8.5-4-8.5-8z';

type Hair = keyof typeof HAIR;

const LONG_HAIR: readonly Hair[] = ['long', 'bobbed', 'locks', 'round', 'bun'];
const SHORT_HAIR: readonly Hair[] = ['short', 'cropped', 'curly'];
const HAIR_COLORS = ['#1F1B24', '#2C2230', '#4A3227', '#7A4A2E', '#A8502F', '#C99A54'];
const SKIN = ['#F6D9C6', '#F2CDB0', '#E3AE86', '#C48A5F', '#95603F', '#6B4430'];
const CLOTHES = ['#33475E', '#4B6E63', '#5E7F6B', '#3E6C8F', '#5B6E93', '#C96A52', '#3C7A7E'];
const WALLS = ['#DCE6E9', '#E8E1D8', '#DFE3EC', '#EFE3D3', '#DDE6DC', '#E2DDEB', '#ECE2D4'];

type Looks = readonly [hair: Hair, hairColor: string, skin: string, clothes: string];

/** The looks of the people whom demonstrations use, by their hash. */
const KNOWN_LOOKS = new Map<string, Looks>(
  Object.entries({
    'amara-okonkwo': ['round', '#1F1B24', '#6B4430', '#C96A52'],
    'clara-whitlock': ['bobbed', '#7A4A2E', '#F2CDB0', '#33475E'],
    'dele-adeyemi': ['cropped', '#A9A7A5', '#6B4430', '#4B6E63'],
    'ingrid-halvorsen': ['bun', '#C99A54', '#F6D9C6', '#7A94AE'],
    'ivo-petrov': ['short', '#4A3227', '#F2CDB0', '#3C7A7E'],
    'jonas-kowalczyk': ['curly', '#C99A54', '#F2CDB0', '#4E5E78'],
    'karin-lindqvist': ['bobbed', '#C99A54', '#F2CDB0', '#5B6E93'],
    'kofi-mensah': ['cropped', '#1F1B24', '#6B4430', '#E0A63F'],
    'leila-haddad': ['long', '#2C2230', '#E3AE86', '#4B6E63'],
    'lucia-ferreira': ['long', '#4A3227', '#E3AE86', '#5E7F6B'],
    'mateo-vargas': ['short', '#1F1B24', '#C48A5F', '#B8573F'],
    'mei-tanaka': ['bobbed', '#1F1B24', '#F6D9C6', '#D8DEE6'],
    'noor-al-sayed': ['scarf', '#41617F', '#E3AE86', '#41617F'],
    'oskar-brandt': ['cropped', '#A9A7A5', '#F2CDB0', '#33475E'],
    'per-lindqvist': ['short', '#7A4A2E', '#F2CDB0', '#4E5E78'],
    'ravi-menon': ['cropped', '#1F1B24', '#95603F', '#5B6E93'],
    'sam-bellweather': ['short', '#A8502F', '#F6D9C6', '#2E4A66'],
    'theo-lindqvist': ['short', '#7A4A2E', '#F2CDB0', '#3E6C8F'],
    'zuri-kamau': ['locks', '#2C2230', '#95603F', '#3C7A7E'],
  }),
);

/** Draws a portrait as an SVG. It is always the same for a person. */
export function drawPortrait(personHash: string): string {
  const random = createRandom(personHash);
  const [firstName = ''] = personHash.split('-');
  const isLongHaired = FIRST_NAMES.longHaired.some(name => name.toLowerCase() === firstName);
  const tone = random.below(SKIN.length);
  const [hair, hairColor, skin, clothes] = KNOWN_LOOKS.get(personHash) ?? [
    random.pick(isLongHaired ? LONG_HAIR : SHORT_HAIR),
    random.pick(HAIR_COLORS.slice(0, HAIR_COLORS.length - tone)),
    SKIN[tone]!,
    random.pick(CLOTHES),
  ];
  const { back = '', front }: { back?: string; front: string } = HAIR[hair];
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="13 9 70 70">
    <path fill="${random.pick(WALLS)}" d="M0 0h96v96H0z"/>
    <path fill="${hairColor}" d="${back}"/>
    <path fill="${clothes}" d="M14 98c1-17 9-25.5 25-28 2.5 4.5 5.5 6.5 9 6.5s6.5-2 9-6.5c16 2.5 24 11 25 28z"/>
    <path fill="${skin}" d="${NECK}"/>
    <path d="${NECK}" opacity=".12"/>
    <path fill="${skin}" d="M33 38c0-10.5 6-17 15-17s15 6.5 15 17c0 13-6.6 23.5-15 23.500S33 51 33 38z"/>
    <path fill="${skin}" d="M29.2 42a3.4 3.4 0 1 1 6.8 0 3.4 3.4 0 0 1-6.8 0zM60 42a3.4 3.4 0 1 1 6.8 0 3.4 3.4 0 0 1-6.8 0z"/>
    <path fill="${hairColor}" fill-rule="evenodd" d="${front}"/>
  </svg>`;
}
