import { create } from '@bufbuild/protobuf';
import { type ImageInfo, ImageInfoSchema } from '#generated/common';
import { Banner_Category as Category } from '#generated/banner';
import { BannerType } from '#domain/banner/banner-type.ts';

/** A seeded picture of the libraries, which `drawLibraryPicture` draws on request. */
export interface LibraryPicture {
  /** The hash of the banner and the name of its file. */
  readonly name: string;
  readonly kind: BannerType | 'POLL_STYLE';
  /** The name of an icon in the icon package. */
  readonly motif: string;
  readonly color: string;
  readonly category: Category;
  readonly keywords: readonly string[];
  /** The cell of a 3 x 3 grid that stays free for a headline. */
  readonly anchor?: number | undefined;
}

/** All colors are dark enough for white text. */
const COLORS = ['#2F5E8C', '#A8442F', '#2E6650', '#7A3B5D', '#8A5A00', '#1D6A78', '#4B4A99'];

/** Each entry is a motif, followed by further keywords. */
const EVENT_MOTIFS: readonly (readonly [Category, string])[] = [
  [
    Category.GENERAL,
    'megaphone news, star awards, confetti party, calendar-dots date, lightbulb ideas, bell assembly',
  ],
  [
    Category.SPORTS,
    'basketball game, football homecoming, soccer-ball match, volleyball game, baseball softball, tennis-ball match, swimming-pool swim, sneaker-move track',
  ],
  [
    Category.SCHOOL_EVENTS,
    'graduation-cap senior, flask science, books library reading, bus trip, disco-ball dance prom, math-operations tutoring, exam study',
  ],
  [
    Category.ART,
    'palette painting, mask-happy drama theater, music-notes band choir, camera photography, film-slate movie, guitar concert',
  ],
  [
    Category.CAUSES,
    'hand-heart volunteer, recycle earth, paw-print animals, drop blood drive, piggy-bank fundraiser',
  ],
  [
    Category.FOOD,
    'pizza lunch, cookie bake sale, ice-cream social, coffee breakfast, hamburger cookout',
  ],
  [
    Category.SEASONAL,
    'snowflake winter, flower-tulip spring, sun summer, leaf fall, ghost halloween',
  ],
  [
    Category.GROUP,
    'users-three club, robot robotics, crown chess, plant garden, code programming, chats-circle debate, tree hiking, cooking-pot cooking, newspaper yearbook, handshake volunteers',
  ],
];

/**
 * Groups also show these banners in narrow tiles, where only a centered motif is completely
 * visible.
 */
const WITHOUT_HEADLINE: readonly Category[] = [
  Category.GROUP,
  Category.SPORTS,
  Category.SCHOOL_EVENTS,
  Category.ART,
  Category.CAUSES,
  Category.FOOD,
];

const CHALLENGE_MOTIFS: readonly (readonly [Category, string])[] = [
  [Category.GENERAL, 'trophy mountains target rocket-launch puzzle-piece flag-checkered'],
  [Category.SPORTS, 'basketball sneaker-move swimming-pool'],
  [Category.SCHOOL_EVENTS, 'books flask math-operations'],
  [Category.ART, 'palette camera music-notes'],
  [Category.CAUSES, 'recycle hand-heart paw-print'],
  [Category.FOOD, 'cooking-pot cookie pizza'],
  [Category.SEASONAL, 'snowflake flower-tulip leaf'],
];

const OTHER_MOTIFS = {
  [BannerType.CHALLENGE_BG]: 'sparkle heart cloud leaf planet waves',
  [BannerType.BADGE]: 'medal crown trophy fire heart lightbulb',
  [BannerType.HALL_PASS]: 'toilet books first-aid-kit building-office lockers drop',
  POLL_STYLE:
    'question star chat-circle lightning heart music-note pizza basketball leaf planet snowflake flask crown ghost',
} as const;

const STICKERS = [
  ['star', 'star', '#C98A00'],
  ['bus', 'bus', '#2F5E8C'],
  ['note', 'music-note', '#7A3B5D'],
  ['cross', 'first-aid', '#B3372F'],
  ['bolt', 'lightning', '#2E6650'],
  ['car', 'car', '#1D6A78'],
] as const;

function picture(kind: LibraryPicture['kind'], words: string, index: number): LibraryPicture {
  const [motif = ''] = words.split(' ');
  return {
    name: `${kind.toLowerCase().replace('_', '-')}-${motif}`,
    kind,
    motif,
    color: COLORS[index % COLORS.length]!,
    category: Category.GENERAL,
    keywords: words.split(/[ -]/),
  };
}

export const LIBRARY_PICTURES: readonly LibraryPicture[] = [
  ...EVENT_MOTIFS.flatMap(([category, entries]) =>
    entries.split(', ').map(words => ({ category, words })),
  ).map(({ category, words }, index) => ({
    ...picture(BannerType.EVENT, words, index),
    category,
    anchor: index % 10 === 9 || WITHOUT_HEADLINE.includes(category) ? undefined : (index + 3) % 9,
  })),
  ...CHALLENGE_MOTIFS.flatMap(([category, motifs]) =>
    motifs.split(' ').map(motif => ({ category, motif })),
  ).map(({ category, motif }, index) => ({
    ...picture(BannerType.CHALLENGE_HEADER, motif, index),
    category,
  })),
  ...Object.entries(OTHER_MOTIFS).flatMap(([kind, motifs]) =>
    motifs.split(' ').map((motif, index) => picture(kind as LibraryPicture['kind'], motif, index)),
  ),
  ...STICKERS.map(([name, motif, color]) => ({
    ...picture(BannerType.STICKER, motif, 0),
    name,
    color,
  })),
];

/** The end of the name of a square version. */
export const SQUARE = '-square';

export const pathOf = ({ name }: LibraryPicture, rendition = ''): string =>
  `local-platform/library/${name}${rendition}.svg`;

const SIZES = {
  EVENT: { width: 1200, height: 500 },
  CHALLENGE_HEADER: { width: 1200, height: 500 },
  CHALLENGE_BG: { width: 900, height: 900 },
  POLL_STYLE: { width: 1200, height: 800 },
  BADGE: { width: 256, height: 256 },
  STICKER: { width: 256, height: 256 },
  HALL_PASS: { width: 256, height: 256 },
};

export const sizeOf = ({ kind }: LibraryPicture) => SIZES[kind];

/**
 * Returns the picture with its sizes. A wide picture also has a square version around its motif,
 * for tiles.
 */
export function imageOf(picture: LibraryPicture): ImageInfo {
  const { width, height } = sizeOf(picture);
  const square = { path: pathOf(picture, SQUARE), width: height, height };
  const raw = { path: pathOf(picture), width, height };
  return create(ImageInfoSchema, { size: { raw, ...(width > height && { studio: square }) } });
}

/** Returns the picture at this position of the library, for seed data that needs any picture. */
export const libraryImage = (index: number): ImageInfo => imageOf(LIBRARY_PICTURES[index]!);
