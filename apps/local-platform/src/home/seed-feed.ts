/*
 * Fills the feeds of the demo schools with posts, polls, announcements, videos and other content.
 * The function given to `seedContent` starts the birthday cards, creates one `seeder` for the
 * school, and hands it to the parts that list the content. Every item goes through `add`, which
 * saves the content, places it and adds random likes. Times are offsets from the start of the
 * school, so the feed looks equally fresh whenever the platform starts. Tests refer to many of the
 * IDs, authors and dates.
 */
import { readFileSync } from 'node:fs';
import { type MessageInitShape, create } from '@bufbuild/protobuf';
import { addDays } from 'date-fns/addDays';
import { addHours } from 'date-fns/addHours';
import { format } from 'date-fns/format';
import { toDate } from '#domain/date/proto-date-converters.ts';
import { AnnouncementInfoSchema } from '#generated/announcement';
import { LogoAnchor } from '#generated/content_base';
import { FullGraphicInfoSchema } from '#generated/full_graphic';
import { PollInfoSchema } from '#generated/poll';
import { PostInfoSchema } from '#generated/post';
import { SmsMessageInfoSchema } from '#generated/sms_message';
import { VideoInfoSchema } from '#generated/video';
import { announcementKind } from '../announcements/announcement.ts';
import { placeBirthdayCard, postBirthdaysFrom } from '../birthdays/birthday.ts';
import type { ContentKind } from '../content/content-kind.ts';
import { contentStore, place, save, seedContent } from '../content/content-store.ts';
import type { Content } from '../content/placement.ts';
import { assets } from '../file-upload/assets.ts';
import { fullGraphicKind } from '../graphics/full-graphic.ts';
import { groups, parentGroups } from '../groups/groups.ts';
import { choicesOf, pollKind } from '../polls/poll.ts';
import { postKind } from '../posts/post.ts';
import '../posts/seed-posts.ts';
import type { School } from '../school.ts';
import { createRandom } from '../seed/create-random.ts';
import { nextEarlyDismissal } from '../schedules/seed-timetable.ts';
import { isMainDemoSchool } from '../seed/is-main-demo-school.ts';
import { SCHOOL_PLANS } from '../seed/school-plans.ts';
import { smsMessageKind } from '../sms/sms-message.ts';
import { videoKind, videoPathOf } from '../videos/video.ts';
import {
  POSTER_TEMPLATE,
  QUOTE_GRAPHIC,
  drawGarden,
  storeMotif,
  storeSvg,
} from './seed-pictures.ts';
import { STORIES } from './seed-stories.ts';

const [PRINCIPAL, TEACHER, MUSIC_TEACHER] = ['helen-marchetti', 'clara-whitlock', 'dele-adeyemi'];
/**
 * In hours, the unit of `Placing`.
 */
const DAY = 24;

/**
 * Says who publishes an item, where and when. Without a group it goes to the whole school.
 */
interface Placing {
  /** The context hash. */
  readonly id: string;
  readonly author: string;
  /** In hours from the start of the platform. Negative values are in the past. */
  readonly at: number;
  /**
   * In hours from the start, like `at`. Without it the content stays up.
   */
  readonly until?: number;
  readonly pinnedUntil?: number;
  readonly group?: string | undefined;
}

/** Returns functions that place content of each kind, with random likes and votes. */
function seeder(school: School) {
  // One generator serves all likes and votes of the school, so an item added in the middle changes
  // the numbers drawn for those after it.
  const random = createRandom(`feed of ${school.seededName}`);
  const plan = SCHOOL_PLANS[school.region.country].find(({ name }) => name === school.seededName);
  // A school without a plan gets an empty set, and then all its students are in the crowd.
  const named = new Set(plan?.named.map(({ name }) => name));
  // Tests depend on the likes and votes of the named people, so they get no random ones.
  const crowd = [...school.people.values()].filter(
    ({ firstName, lastName, role }) => role === 'STUDENT' && !named.has(`${firstName} ${lastName}`),
  );
  // Compares with undefined because 0 is a valid time, the start itself.
  const time = (hours: number | undefined) =>
    hours === undefined ? undefined : addHours(school.seededAt, hours);

  // The content hash is the ID with `-content` added, and the ID itself becomes the context hash
  // of the placement. Other code finds `new-beds` and `new-beds-content` by this pattern.
  function add<Data>(kind: ContentKind<Data>, placing: Placing, data: Data): void {
    const { id, author, at, until, pinnedUntil, group } = placing;
    const content = save(school, kind, { hash: author }, data, `${id}-content`);
    const { placement } = place(
      school,
      content,
      group ? { type: 'group', hash: group } : { type: 'sorla' },
      {
        contextHash: id,
        publishAt: time(at)!,
        unpublishAt: time(until),
        pinEnd: time(pinnedUntil),
      },
    );
    // Likes on a group's content come only from students in that group.
    const members = groups(school).get(group ?? '')?.members;
    const readers = members ? crowd.filter(({ hash }) => members.has(hash)) : crowd;
    // Content that is not out yet gets no likes, and the length is tested because nobody can be
    // picked from an empty list. Otherwise 3 to 52 likes are drawn.
    const likes = at < 0 && readers.length ? 3 + random.below(50) : 0;
    // The same reader can be picked twice and still counts once, so there may be fewer likes than
    // drawn.
    for (let like = 0; like < likes; like++) placement.likedBy.add(random.pick(readers).hash);
  }

  return {
    add,
    crowd,
    post: (placing: Placing, post: MessageInitShape<typeof PostInfoSchema>) =>
      add(postKind, placing, create(PostInfoSchema, post)),

    /** Without choices, creates an emotive poll. */
    poll: (
      placing: Placing,
      fields: MessageInitShape<typeof PollInfoSchema>,
      choices?: string[],
    ) => {
      // IDs start at 1, so an answer of 0 matches no choice.
      const choice = choices?.map((choiceText, index) => ({ choiceId: index + 1, choiceText }));
      const info = create(PollInfoSchema, fields);
      // The choices pass through `create` because it turns nested plain objects into messages. A
      // plain object assigned to `info` directly would stay as it is.
      info.pollChoices = create(PollInfoSchema, {
        pollChoices: choice
          ? { case: 'listPollChoices', value: { choice } }
          : { case: 'emotivePollChoices', value: {} },
      }).pollChoices;
      // Covers both kinds of poll, so that votes for an emotive poll also carry IDs it offers.
      const offered = choicesOf(info);
      const { length } = offered;
      // The smaller of two draws favors the choices at the front, so the results look uneven. With
      // three choices the chances are 1/2, 1/3 and 1/6. The second draw can be one past the end,
      // but the first keeps the index in range.
      const vote = () =>
        offered[Math.min(random.below(length), random.below(length + 1))]!.choiceId;
      // Takes 120 to 189 students from the front of the crowd, or all of them if there are fewer.
      // Each votes once.
      const voters = crowd.slice(0, 120 + random.below(70));
      add(pollKind, placing, { info, answers: new Map(voters.map(({ hash }) => [hash, vote()])) });
    },
  };
}

function seedPosts(school: School, { post }: ReturnType<typeof seeder>): void {
  // This post comes from the seed of the posts, which has to run first. Without it, the next
  // statement throws.
  const beds = contentStore(school).contents.get('new-beds-content') as Content<{
    asset: string[];
  }>;
  beds.data.asset = [2, 3, 5, 6].map(count =>
    storeSvg(school, `garden-${count}`, drawGarden(count)),
  );

  // The stories lie 26 hours apart: the first is 6 hours old, the second 32 and the third 58.
  STORIES.forEach(([author, motif, title, body, group], index) =>
    post(
      { id: `story-${index + 1}`, author, group, at: -6 - index * 26 },
      { title, body: `<p>${body}</p>`, asset: motif ? [storeMotif(school, motif)] : [] },
    ),
  );
  // Still to come at the start, due after two days and pinned for the two days that follow. Tests
  // of scheduled content and mail rely on it.
  post(
    { id: 'summer-reading', author: TEACHER, at: 2 * DAY, pinnedUntil: 4 * DAY },
    { title: 'The summer reading list', body: '<p>Pick any three of the twenty books.</p>' },
  );
  // Already taken down at the start: it was up from 12 to 9 days before.
  post(
    { id: 'picture-day', author: TEACHER, at: -12 * DAY, until: -9 * DAY },
    { title: 'Picture day is on Friday', body: '<p>Retakes are in two weeks.</p>' },
  );

  const svgData = {
    sorla_bg_1: {
      linearGradient: true,
      stops: [
        { color: '#4B4A99', offset: '0' },
        { color: '#A8442F', offset: '1' },
      ],
      transform: { degrees: 160, rotate: true },
    },
    sorla_image_1: '/local-platform/library/star.svg',
    sorla_text_1: 'Spirit Week\nstarts Monday',
    additionalSlots: [
      ['img', '/local-platform/library/bolt.svg'],
      [
        'txt',
        { text: 'Wear your team color', fontSize: 48, color: '#FFD66B', textAnchor: 'middle' },
      ],
    ],
  };
  const additionalManipulations = [
    { w: 150, h: 150, m: [0.97, 0.26, -0.26, 0.97, 790, 770] },
    { w: 700, h: 80, m: [1, 0, 0, 1, 150, 720] },
  ];
  // Each slot becomes a JSON text of its own, so plain strings get quotes as well. The
  // manipulations become a single text for the whole list. The URL gets a leading slash, while
  // other content uses the result of `storeSvg` as it is.
  const designedSvg = {
    svgUrl: `/${storeSvg(school, 'poster', POSTER_TEMPLATE)}`,
    svgData: Object.fromEntries(
      Object.entries(svgData).map(([slot, value]) => [slot, JSON.stringify(value)]),
    ),
    svgManipulations: { additionalManipulations: JSON.stringify(additionalManipulations) },
  };
  post(
    { id: 'spirit-week', author: PRINCIPAL, at: -3 * DAY },
    {
      body: '<p>Spirit Week has a theme for every day. Your homeroom teacher has the list.</p>',
      studioContentInfo: { designedSvg },
      logoAnchor: LogoAnchor.BTM_LEFT,
    },
  );
}

function seedPolls(school: School, { poll }: ReturnType<typeof seeder>): void {
  // Counts in days, whereas `at` counts in hours.
  const inDays = (days: number) => toDate(addDays(school.seededAt, days));
  poll(
    { id: 'friday-club', author: 'ingrid-halvorsen', at: -8 },
    {
      question: 'Which club should get the new Friday FlexTime slot?',
      showResults: true,
      closeDate: inDays(3),
    },
    ['Robotics workshop', 'Ceramics studio', 'Chess and board games'],
  );
  // Has no list of choices, so it becomes an emotive poll. A test expects its 5 points.
  poll(
    { id: 'lunch-menu', author: 'ravi-menon', at: -2 * DAY },
    {
      question: 'How do you like the new lunch menu?',
      showResults: true,
      pollStyleId: 7,
      points: 5,
    },
  );
  // Leaves out `showResults`, so those who answer do not get the counts. A test relies on this.
  poll(
    { id: 'homework-time', author: PRINCIPAL, at: -6 * DAY },
    { question: 'How long does your homework take on most days?', pollStyleId: 1 },
    ['Less than 30 minutes', 'Up to an hour', 'More than an hour'],
  );
  // Opened 34 days before the start and closed two days later, which makes it the closed poll of
  // the tests.
  poll(
    { id: 'dance-theme', author: 'ingrid-halvorsen', at: -34 * DAY },
    {
      question: 'What should the theme of the dance be?',
      showResults: true,
      pollStyleId: 10,
      closeDate: inDays(-32),
    },
    ['Outer space', 'Under the sea', 'The eighties', 'Masquerade'],
  );
}

function seedOtherKinds(school: School, { add, crowd }: ReturnType<typeof seeder>): void {
  // The weekday is taken from the timetable, so the title fits the day on which school really ends
  // early.
  add(
    announcementKind,
    { id: 'early-dismissal', author: PRINCIPAL, at: -26, pinnedUntil: 36 },
    create(AnnouncementInfoSchema, {
      title: `Early dismissal on ${format(nextEarlyDismissal(school.seededAt), 'EEEE')}, 1:15 pm`,
      body:
        '<p>Buses leave at 1:25. After-school clubs are cancelled, and lunch is served half an hour earlier than usual, so that everybody has time to eat and to pack up before the last bell rings.</p>' +
        '<p>Students who cannot be picked up may stay in the library until 3:30 pm. Please tell the office by noon if your child will stay.</p>',
    }),
  );
  add(
    announcementKind,
    { id: 'fire-drill', author: 'ravi-menon', at: -15 * DAY },
    create(AnnouncementInfoSchema, {
      title: 'Fire drill this week',
      body: '<p>Follow your teacher to the field.</p>',
    }),
  );
  add(
    smsMessageKind,
    { id: 'late-bus', author: PRINCIPAL, at: -27 },
    create(SmsMessageInfoSchema, {
      message: 'Bus 7 is running 20 minutes late. Students will not be marked tardy.',
    }),
  );
  add(
    fullGraphicKind,
    { id: 'be-the-reason', author: PRINCIPAL, at: -4 * DAY },
    create(FullGraphicInfoSchema, {
      fullGraphicAsset: storeSvg(school, 'quote', QUOTE_GRAPHIC),
      styleBackgroundColor: '#1D6A78',
      styleGradientOverlap: true,
      styleGradientSize: 0.3,
      styleLightContent: true,
    }),
  );

  // The path is relative to this module, so the working directory does not matter. A missing file
  // throws and stops the seeding.
  const bytes = new Uint8Array(readFileSync(new URL('countdown.webm', import.meta.url)));
  assets(school).set(videoPathOf('countdown'), { type: 'video/webm', bytes });
  // The ID is both the context hash and the video's `cloudflareUid`, so 'countdown' has to match
  // the name under which the bytes are stored above.
  for (const [id, at, motif, title, description] of [
    ['countdown', -36, 'confetti', 'The countdown has begun', 'Only a few days until the concert.'],
    ['rehearsal', -5 * DAY, 'guitar', 'From the dress rehearsal', 'The whole second half.'],
  ] as const) {
    const videoThumbnail = storeMotif(school, motif);
    const video = create(VideoInfoSchema, {
      title,
      description,
      videoThumbnail,
      cloudflareUid: id,
    });
    add(videoKind, { id, author: MUSIC_TEACHER, at }, video);
  }
  // An older card, four days back, with the first eight students of the crowd, whatever their real
  // birthdays are.
  placeBirthdayCard(school, addDays(school.seededAt, -4), crowd.slice(0, 8));
}

seedContent(school => {
  const isMapleRidge = isMainDemoSchool(school);
  const schools = parentGroups(school);
  // The feeds of the other Sorlas are empty at the start.
  postBirthdaysFrom(school, addDays(school.seededAt, isMapleRidge ? 0 : 1));
  // Other schools go on only if they have parent groups, whose feeds are filled below.
  if (!isMapleRidge && !schools.length) return;

  const seed = seeder(school);
  if (isMapleRidge) for (const part of [seedPosts, seedPolls, seedOtherKinds]) part(school, seed);
  // Each group gets three stories in its owner's name: the first group those at index 1 to 3, the
  // second those at 4 to 6. Near the end of the list `slice` returns fewer, so a late group may
  // get none.
  schools.forEach(({ hash: group, name, ownerHash: author }, index) => {
    for (const [offset, [, motif, title, body]] of STORIES.slice(
      index * 3 + 1,
      index * 3 + 4,
    ).entries()) {
      // Each group starts an hour earlier than the one before, and its stories lie a day apart.
      // The third story of the second group is at -2 - 1 - 48, which is 51 hours before the start.
      seed.post(
        { id: `${group}-${offset + 1}`, author, group, at: -2 - index - offset * DAY },
        {
          title: `${name}: ${title}`,
          body: `<p>${body}</p>`,
          asset: motif ? [storeMotif(school, motif)] : [],
        },
      );
    }
  });
});
