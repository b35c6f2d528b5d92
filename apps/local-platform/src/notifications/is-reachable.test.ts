/*
 * Checks for one person, Dele, which of fourteen things still arrive in each of eight situations.
 * `setUp` builds a school with senders (`send`) and counters (`arrived`), an entry of `REASONS`
 * then changes Dele's situation, and the test goes through `TABLE` row by row, sending something
 * and looking whether its counter rises. The rows of one situation share a school, so their order
 * matters where a sender leaves something behind.
 */
import { create } from '@bufbuild/protobuf';
import { createClient } from '@connectrpc/connect';
import { addHours } from 'date-fns/addHours';
import { expect, it } from 'vitest';
import type { PbisType } from '#generated/pbis';
import { PostInfoSchema } from '#generated/post';
import { EmailContent } from '#generated/services/email_content';
import { LoginManager } from '#generated/services/login_manager';
import { Messaging } from '#generated/services/messaging';
import { NotificationManager } from '#generated/services/notification_manager';
import { PbisManager } from '#generated/services/pbis_manager';
import { PeopleAdminManager } from '#generated/services/people_admin_manager';
import { PeopleManager } from '#generated/services/people_manager';
import { SmsMessageInfoSchema } from '#generated/sms_message';
import { behaviorTypes } from '../behaviors/behavior-types.ts';
import { SCHOOL_MORNING, clock } from '../clock.ts';
import { place, save } from '../content/content-store.ts';
import { documents } from '../hosted/documents.ts';
import { loadServices } from '../load-services.ts';
import { outbox } from '../outbox.ts';
import { archivePerson } from '../people/archive-person.ts';
import { personFiles } from '../people/person-files.ts';
import { displayNameOf } from '../people/person-view.ts';
import { postKind } from '../posts/post.ts';
import { runDueReports } from '../scheduled-reports/run-due-reports.ts';
import { scheduledReports } from '../scheduled-reports/scheduled-reports.ts';
import { type PreferenceId, preferences } from '../session/preferences.ts';
import { smsMessageKind } from '../sms/sms-message.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { PRESENCE, pushMessagesOf, realtimeEventsOf } from './notice-paths.ts';
import { notificationsOf, notify, sendRealtimeEvent } from './notify.ts';

/** Dele is a teacher whose child goes to the same school. */
const [DELE, CHILD] = ['dele-adeyemi', 'theo-lindqvist'];
/**
 * These two do the sending where somebody has to be signed in. Dele's situation therefore doesn't
 * keep the senders from acting.
 */
const [COLLEAGUE, OFFICE] = ['clara-whitlock', 'helen-marchetti'];
/**
 * Loaded once for all situations, whereas `setUp` makes a new platform for each.
 */
const services = await loadServices();

async function setUp() {
  const { school, transportFor } = testPlatform(services, { now: SCHOOL_MORNING });
  const { region, people } = school;
  const dele = people.get(DELE)!;
  documents(region).set(PRESENCE, DELE, {});
  // Dele's own address becomes that of the child's parent, so mail to parents and mail to Dele as
  // a colleague end up in the same counter.
  personFiles(school).change(people.get(CHILD)!, { parentEmail: [dele.email] });
  const settings = { ENABLE_SMS: true, FEATURE_DIRECT_MESSAGING_PERSONAL_PREFERENCE: true };
  Object.assign(sorlaSettings(school).settings, settings);

  const office = transportFor(OFFICE);
  const colleague = transportFor(COLLEAGUE);
  const { startConversation, sendMessage } = createClient(Messaging, colleague);
  // The conversation starts before Dele's situation changes, so the messages go to an existing
  // participant. With the office it has a third member, which makes it a conversation of several.
  const { newConversationId } = await startConversation({ participant: [DELE, OFFICE] });

  const pushed = () => documents(region).list(pushMessagesOf(DELE));
  // Emails and text messages share the outbox and differ by recipient: an address for the former,
  // a displayed name for the latter.
  const sentTo = (recipient: string) => outbox(region).filter(({ to }) => to === recipient).length;
  /** The number of things that have reached Dele, by the way they came. */
  const arrived = {
    // Counts what was stored, without the filters that the inbox applies when it is read.
    bell: () => notificationsOf(school, DELE).length,
    event: () => documents(region).list(realtimeEventsOf(DELE)).length,
    page: () => pushed().length,
    // Some push messages carry just data for the open page. Those that the device should show have
    // a `notification` too, so a notice can raise `page` and leave `push` as it was.
    push: () => pushed().filter(({ data }) => 'notification' in data).length,
    mail: () => sentTo(dele.email),
    text: () => sentTo(displayNameOf(dele)),
    // This can just go from 0 to 1, so a second unread message wouldn't be noticed. The row for
    // the mark must therefore come before the other row that sends a message. Somebody whose
    // startup is refused has no mark, hence the 0 on failure.
    mark: () =>
      createClient(LoginManager, transportFor(DELE))
        .onStartup({})
        .then(
          ({ hasUnreadDirectMessages }) => Number(hasUnreadDirectMessages),
          () => 0,
        ),
  };

  function praiseChild(mails: Partial<PbisType>) {
    const types = behaviorTypes(school);
    const [type] = types.all();
    // Both kinds of mail are switched off before `mails` switches one on. Otherwise a mail to
    // parents could pass for one to the office, as both go to Dele.
    types.save({ ...type!, sendParentEmail: false, sendAdminEmail: false, ...mails });
    const { createBehavior } = createClient(PbisManager, colleague);
    return createBehavior({ typeId: type!.id, recipientIds: [CHILD] });
  }

  // Each sender does one thing that concerns Dele. It may return a promise, throw or reject, and
  // the test copes with all of these.
  const send = {
    notice: () => notify(school, [DELE], { title: 'Hi' }),
    event: () => sendRealtimeEvent(school, [DELE], 'HALL_PASS_ENDED', {}),
    message: () => sendMessage({ conversationId: newConversationId, messageBody: 'Hi' }),
    alert: () =>
      createClient(NotificationManager, office).sendBroadcast({
        notificationTitle: 'Snow day',
        sendEmail: true,
      }),
    post() {
      const post = save(school, postKind, { hash: OFFICE }, create(PostInfoSchema, { body: 'Hi' }));
      place(school, post, { type: 'sorla' });
      return createClient(EmailContent, office).send({ contentHash: post.hash });
    },
    // Placing the message is what sends it, so no further call follows.
    text() {
      const data = create(SmsMessageInfoSchema, { message: 'Snow day' });
      place(school, save(school, smsMessageKind, { hash: OFFICE }, data), { type: 'sorla' });
    },
    report() {
      const { report } = scheduledReports(school).schedules.get(1)!;
      // The seeded schedule is redirected to Dele and made due at 11:00. The reports then run for
      // a moment one hour ahead, without moving the clock.
      Object.assign(report, { email: [dele.email], time: '11:00' });
      runDueReports(school, addHours(clock.now(), 1));
    },
    invitation() {
      // Starts from the current record and not from `dele`, because a situation may have replaced
      // it, and the old one would undo that. The change remains, which does no harm as long as the
      // invitation is the last row of the table.
      people.set(DELE, { ...people.get(DELE)!, isRegistered: false });
      return createClient(PeopleAdminManager, office).resendPinEmail({ personHash: DELE });
    },
    praiseToOffice: () => praiseChild({ sendAdminEmail: true, adminEmail: [dele.email] }),
    praiseToParents: () => praiseChild({ sendParentEmail: true }),
    password: () => createClient(LoginManager, office).forgotPassword({ email: dele.email }),
  };
  return { school, region, people, office, dele, arrived, send };
}
/**
 * Derived from `setUp`, so that the keys in `TABLE` are checked against the senders and counters
 * that exist.
 */
type World = Awaited<ReturnType<typeof setUp>>;

/**
 * Takes the preference first and the world later, so that the result fits into `REASONS`.
 */
const prefersNot =
  (id: PreferenceId) =>
  ({ region }: World) =>
    preferences(region).choose(DELE, id, false);

/**
 * The position of an entry is its column in `TABLE`. Whoever adds or moves one has to change the
 * cells of every row accordingly.
 */
const REASONS: readonly (readonly [string, (world: World) => unknown])[] = [
  ['is there', () => undefined],
  ['has left', ({ school, dele }) => archivePerson(school, dele)],
  [
    'is inactive',
    ({ office }) =>
      createClient(PeopleManager, office).updatePeople({
        people: [{ personHash: { value: DELE }, active: { newBool: false } }],
      }),
  ],
  ['wants no pushes', prefersNot('pushNotifications')],
  ['wants no emails', prefersNot('emailNotifications')],
  ['wants no messages', prefersNot('directMessaging')],
  [
    'may not write messages',
    ({ school, dele }) => personFiles(school).change(dele, { disabledDm: true }),
  ],
  [
    'only visits the school, as a super administrator',
    ({ people, dele }) =>
      people.set(DELE, { ...dele, role: 'SUPERADMIN', visitorFrom: 'fairhollow-high-school' }),
  ],
];

/** "x" is what somebody gets who is there, has left, is inactive, … in the order of `REASONS`. */
// prettier-ignore
const TABLE: readonly (readonly [string, string, keyof World['send'], keyof World['arrived']])[] = [
  ['x . x x x x x x', 'the bell',                         'notice',          'bell'],
  ['x . . . x x x x', 'a notification on the device',     'notice',          'push'],
  ['x . . x x x x x', 'news for the open page',           'notice',          'page'],
  ['x . x x x x x x', 'a real-time event',                'event',           'event'],
  ['x . . x x . . x', 'the mark of unread messages',      'message',         'mark'],
  ['x . . . x . . x', 'a direct message to several',      'message',         'push'],
  ['x . . x x x x .', 'an alert by mail',                 'alert',           'mail'],
  ['x . . x . x x .', 'a post by mail',                   'post',            'mail'],
  ['x . . x x x x .', 'a text message',                   'text',            'text'],
  ['x . . x x x x x', 'a scheduled report',               'report',          'mail'],
  ['x . . x x x x x', 'a behavior, as an administrator',  'praiseToOffice',  'mail'],
  ['x . x x x x x x', 'a behavior, as a parent',          'praiseToParents', 'mail'],
  ['x . . x x x x x', 'a link for a new password',        'password',        'mail'],
  ['x . . x x x x x', 'an invitation',                    'invitation',      'mail'],
];

// For "wants no pushes" the column is 3. The row of the device has "." there, so its name must be
// missing, while that of the open page has "x" and must be told.
it.each(REASONS.map(([name, apply], column) => ({ name, apply, column })))(
  'tells somebody who $name what concerns them, and nothing else',
  async ({ apply, column }) => {
    const world = await setUp();
    // Some situations are brought about by a request, which has to be finished before the first
    // row.
    await apply(world);
    const told = [];
    for (const [, name, sending, way] of TABLE) {
      // Earlier rows have already added to the same counters, so each row needs its own starting
      // value.
      const before = await world.arrived[way]();
      // Some senders refuse instead of sending nothing.
      await Promise.resolve(world.send[sending]()).catch(() => undefined);
      // More than one arrival is fine too, since the table just says whether something comes.
      if ((await world.arrived[way]()) > before) told.push(name);
    }
    // Both lists follow the order of the table. A difference thus names what is missing or what
    // should not have arrived.
    expect(told).toEqual(
      TABLE.filter(([cells]) => cells.split(' ')[column] === 'x').map(([, name]) => name),
    );
  },
);
