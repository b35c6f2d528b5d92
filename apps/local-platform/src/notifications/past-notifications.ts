/*
 * Makes up a believable notification history for people who were there when the school was seeded.
 * On first request, entries that fit the person are put before a list shared by role, cut to a
 * maximum, and given falling timestamps and read marks. The result is kept per school and person,
 * so later calls return the same objects, together with any change made to them.
 */
import { create } from '@bufbuild/protobuf';
import { format } from 'date-fns/format';
import { type Notification, NotificationSchema } from '#generated/notification';
import { contentStore } from '../content/content-store.ts';
import { escapeHtml } from '../escape-html.ts';
import { groupContentNotice } from '../groups/group-content-notice.ts';
import { groups } from '../groups/groups.ts';
import { libraryImage } from '../libraries/library-pictures.ts';
import { publicPersonView } from '../people/person-view.ts';
import { sis } from '../rostering/sis.ts';
import { nextEarlyDismissal } from '../schedules/seed-timetable.ts';
import { type Person, type School, schoolData } from '../school.ts';
import type { NotificationContent } from './notify.ts';

/**
 * `seed` passes these contents straight to `create`, without the step in `notify.ts` that turns a
 * metadata object into JSON text, so metadata is ruled out here.
 */
type Content = Omit<NotificationContent, 'metadata'>;

const COUNT = 25;
/** The number of unread notifications. */
const UNREAD = 3;
/** The only account that sees a celebration after signing in. */
const CELEBRATED_STUDENT = 'ivo-petrov';

/** The notifications of the last weeks. They are created when a person first opens the list. */
export const pastNotifications = schoolData(school => {
  const byPerson = new Map<string, Notification[]>();
  return {
    of(person: Person): Notification[] {
      // Kiosks, and people who joined at or after the seeding, have no past here and start with an
      // empty list.
      const isNew = person.role === 'KIOSK' || person.joined >= school.seededAt;
      const past = byPerson.get(person.hash) ?? (isNew ? [] : seed(school, person));
      // An empty list is stored too, and `??` accepts it next time, so nothing is seeded twice.
      byPerson.set(person.hash, past);
      return past;
    },
  };
});

/**
 * The order of the contents matters: index 0 becomes the newest entry, and both the age and the
 * read mark follow from the index.
 */
function seed(school: School, person: Person): Notification[] {
  const usual = usualContents(school, person);
  const own = ownContents(school, person);
  // Parents have too few for a repetition to go unnoticed.
  const earlier = person.role === 'PARENT' ? [] : usual;
  // The 13 usual contents taken twice make 26, so the cut to 25 drops the last one, or the last
  // two if there is an own entry. A parent has five usual ones and no repetition.
  const contents = [...own, ...usual, ...earlier].slice(0, COUNT);
  // Own entries are unread in addition to the first three usual ones. For a parent without an own
  // entry the invitation has index 2, so just the test of its type marks it as read, and two stay
  // unread.
  return contents.map((content, index) => {
    // An unread invitation would open at every sign-in.
    const isRead = index >= own.length + UNREAD || content.notificationType === 'EVENT_INVITE';
    // The gaps grow with the index: 4, 47 and 108 minutes for the first three, and 42,436 minutes,
    // a little over 29 days, for index 24.
    const minutesAgo = 4 + 3 * index ** 3 + 40 * index;
    // The display is a default that a content may replace. The id, timestamp and marks come after
    // the spread, so a content can't override them. The person's hash in the id keeps it apart
    // from the numbered ids that `notify` gives out.
    return create(NotificationSchema, {
      display: { case: 'displayBasic', value: {} },
      ...content,
      notificationId: `${school.id}-${person.hash}-${index}`,
      timestamp: BigInt(school.seededAt.getTime() - minutesAgo * 60_000),
      read: isRead,
      viewed: isRead,
    });
  });
}

/**
 * The first case that applies wins, so a person gets at most one entry of their own.
 */
function ownContents(school: School, { hash, role }: Person): Content[] {
  if (hash === CELEBRATED_STUDENT) {
    const body = 'For tidying the art room';
    return [{ notificationType: 'POINTS_CUSTOM', title: 'You earned 10 points', body }];
  }
  // The error is looked at once, when the owner's list is created. One that arises later adds
  // nothing to it.
  if (role === 'OWNER' && sis(school).error) {
    const body = 'It would archive many people. Please review it.';
    const title = 'The roster sync is waiting for you';
    return [{ notificationType: 'SIS_MASS_DELETE', title, body, iconUrl: 'sl-warning' }];
  }
  return newsOfGroups(school, hash);
}

/** The latest post in the staff room is new for its members. */
function newsOfGroups(school: School, hash: string): Content[] {
  const staffRoom = groups(school).get('staff-room');
  // This also covers schools that have no staff room.
  if (!staffRoom?.members.has(hash)) return [];
  return [groupContentNotice(staffRoom, 'Helen Marchetti: Cover for Thursday')];
}

/** Parents hear of events and news, not of passes, points and badges. */
const isForParents = ({ notificationType }: Content): boolean =>
  !notificationType || notificationType === 'EVENT_INVITE';

function usualContents(school: School, { hash, role }: Person): Content[] {
  const others = [...school.people.values()].filter(one => one.hash !== hash);
  // Without another teacher, the first other person takes the part, so the school needs at least
  // one person besides this one.
  const teacher = publicPersonView(others.find(({ role }) => role === 'TEACHER') ?? others[0]!);
  const { placements } = contentStore(school);
  // The library post names its real author. Where the post or its author can't be found, the
  // teacher stands in.
  const author = school.people.get(placements.get('library-hours')?.content.authorHash ?? '');
  const librarian = author ? publicPersonView(author) : teacher;
  /** The content exists only in Maple Ridge. Elsewhere, the inbox leaves such notifications out. */
  const opens = (contentContextHash: string): Pick<Content, 'action'> => ({
    action: { case: 'actionOpenContent', value: { contentContextHash } },
  });
  const dismissal = format(nextEarlyDismissal(school.seededAt), 'EEEE');
  // The same object fills the list entry and its action, so both show the same text.
  const alert = { title: `Early dismissal on ${dismissal}`, body: 'Buses leave at 1:25 PM.' };
  // Titles and bodies are HTML, so the name is escaped once here for all the texts that contain
  // it.
  const name = escapeHtml(teacher.displayName);
  const contents: Content[] = [
    {
      notificationType: 'CHALLENGE_INVITE',
      title: 'New challenge for you',
      body: `${name} invited you to Signs of spring.`,
      ...opens('signs-of-spring'),
    },
    {
      title: `${name} replied to you`,
      body: 'Save me a seat in the second row',
      display: { case: 'displayPerson', value: { person: teacher, verb: 'replied' } },
      ...opens('school-concert'),
    },
    {
      ...alert,
      iconUrl: 'sl-alert-o',
      iconColor: 'b3261e',
      action: { case: 'actionAlertContent', value: alert },
    },
    {
      notificationType: 'EVENT_INVITE',
      title: 'Invitation: School concert',
      body: '6:30 PM · Main auditorium',
      image: libraryImage(23),
      iconUrl: 'sl-invite',
      iconColor: '0f62c9',
      ...opens('school-concert'),
    },
    {
      notificationType: 'HALL_PASS_APPROVED',
      title: 'Hall pass approved',
      body: `Library, approved by ${name}`,
      iconUrl: 'sl-hallpass-menu',
      iconColor: 'b3376b',
    },
    { notificationType: 'POINTS_POLL', title: 'You earned 5 points', body: 'For the lunch poll' },
    {
      notificationType: 'CHALLENGE_RESPONSE_DENIED',
      title: 'Response not approved',
      body: 'The photo is too dark. Could you take another?',
      ...opens('signs-of-spring'),
    },
    { notificationType: 'BADGE_CUSTOM', title: 'You earned a badge', body: 'Young Scientist' },
    {
      title: 'Field day',
      body: 'Races and games for all grades · Sports field',
      image: libraryImage(17),
      iconUrl: 'sl-calendar-today',
      iconColor: '0b7680',
      display: { case: 'displayEvent', value: {} },
      ...opens('field-day'),
    },
    {
      body: 'From next week the library is open until 5 pm, Monday to Thursday.',
      image: { size: { preview: { path: librarian.profileImageUrl } } },
      display: {
        case: 'displayPersonTitle',
        value: { titlePrefix: 'New post from', displayName: librarian.displayName },
      },
      ...opens('library-hours'),
    },
    {
      notificationType: 'POINTS_CUSTOM',
      title: 'You earned 20 points',
      body: 'For helping at the science fair',
    },
    {
      notificationType: 'FLEX_TIME_ACTIVITY_ASSIGNED',
      title: 'New FlexTime activity',
      body: `Math help with ${name}, room 204`,
      iconUrl: 'sl-flextime-menu',
      iconColor: '6b518e',
    },
    {
      notificationType: 'POINTS_EVENT_CHECKIN',
      title: 'You earned 10 points',
      body: 'For coming to the book fair',
    },
  ];
  // Four contents without a type and the concert invitation remain for parents.
  return role === 'PARENT' ? contents.filter(isForParents) : contents;
}
