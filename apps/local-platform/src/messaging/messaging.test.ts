/*
 * Tests the messaging services through real clients on a test platform, each client acting as one
 * person. Most tests begin with `start`, which opens a conversation between CLARA and AMARA, then
 * change the school directly or call as somebody else and check what is refused. Unread messages
 * are checked both in the store and in the answer at startup.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { LoginManager } from '#generated/services/login_manager';
import { Messaging } from '#generated/services/messaging';
import { MessagingSettings } from '#generated/services/messaging_settings';
import { assets } from '../file-upload/assets.ts';
import { personFiles } from '../people/person-files.ts';
import type { School } from '../school.ts';
import { loginManager } from '../session/login-manager.ts';
import { preferences } from '../session/preferences.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { hasUnreadMessages } from './conversations.ts';
import { roleSettings } from './may-message.ts';
import { messagingSettings } from './messaging-settings.ts';
import { messaging } from './messaging.ts';

const [CLARA, AMARA, THEO] = ['clara-whitlock', 'amara-okonkwo', 'theo-lindqvist'];
const REFUSED = { code: Code.PermissionDenied };

/**
 * The conversation is still empty, so a test that needs an unread message has to send one first.
 */
async function start() {
  const { school, transportFor } = testPlatform([messaging, messagingSettings, loginManager]);
  const as = (hash: string) => createClient(Messaging, transportFor(hash));
  const { newConversationId } = await as(CLARA).startConversation({ participant: [AMARA] });
  return { school, as, transportFor, conversationId: newConversationId };
}

/**
 * A streamed answer reports a refusal only when it is read. Asking for the first item gives a
 * promise that can reject; the rest of the stream is not read.
 */
const drain = (stream: AsyncIterable<unknown>) => stream[Symbol.asyncIterator]().next();

it('gives the same people the same conversation, and keeps strangers out of it', async () => {
  const { school, as, conversationId } = await start();
  // The caller's own hash and the repeated one are dropped, and the order differs from the first
  // call, yet the same two people remain.
  const again = await as(AMARA).startConversation({ participant: [CLARA, AMARA, CLARA] });
  expect(again.newConversationId).toBe(conversationId);

  const request = { conversationId, messageBody: 'Hi' };
  await expect(as(THEO).getConversation(request)).rejects.toMatchObject(REFUSED);
  await expect(drain(as(THEO).getMessages(request))).rejects.toMatchObject(REFUSED);
  await expect(drain(as(THEO).getAllConversations({}))).rejects.toMatchObject(REFUSED);
  await expect(as(THEO).sendMessage(request)).rejects.toMatchObject(REFUSED);

  // A moderator can read the conversation, but can neither write nor mark messages as read.
  await as(CLARA).sendMessage(request);
  await drain(as('helen-marchetti').getMessages(request));
  await expect(as('helen-marchetti').sendMessage(request)).rejects.toMatchObject(REFUSED);
  // This call succeeds but changes nothing, because it only touches conversations that the caller
  // takes part in. AMARA's message must therefore still be unread afterwards.
  await as('helen-marchetti').markAsRead({ conversationId: [conversationId] });
  expect(hasUnreadMessages(school, AMARA)).toBe(true);
  await as(AMARA).markAsRead({ conversationId: [conversationId] });
  expect(hasUnreadMessages(school, AMARA)).toBe(false);
});

it('shows the moderator of one school only the conversations of its people', async () => {
  const { transportFor } = testPlatform([messaging], { caller: 'bettina-krause' });
  const as = (hash: string) => createClient(Messaging, transportFor(hash));
  const start = async (student: string) =>
    (await as('vincent-amari').startConversation({ participant: [student] })).newConversationId;
  const [ofHigh, ofMiddle] = [await start('pavel-holt'), await start('ana-meyer')];
  const shown = [];
  for await (const { conversation } of as('bettina-krause').getAllConversations({})) {
    // Moderators don't take part in these conversations, so nothing in them may be shown as
    // unread.
    expect(conversation!.readStatus).toBe(true);
    shown.push(conversation!.conversationId);
  }
  // One visible participant is enough to show a conversation. The second one is missing because
  // this moderator may see neither of its two people. Other conversations may be in the stream as
  // well, so only these two IDs are checked.
  expect(shown).toContain(ofHigh);
  expect(shown).not.toContain(ofMiddle);
  const request = { conversationId: ofMiddle };
  await expect(drain(as('bettina-krause').getMessages(request))).rejects.toMatchObject(REFUSED);
});

const amara = (school: School) => school.people.get(AMARA)!;

// Each case breaks a single condition of `mayMessage`. The second one relies on the order of
// `roleSettings`, where index 1 is staff with students.
it.each<[string, (school: School) => unknown]>([
  [
    'the module is off',
    school => (sorlaSettings(school).featureToggle.directMessagingEnabled = false),
  ],
  ['the roles may not', school => (roleSettings(school)[1]!.enabled = false)],
  [
    'the account is barred',
    school => personFiles(school).change(amara(school), { disabledDm: true }),
  ],
  [
    'the person is archived',
    school => school.people.set(AMARA, { ...amara(school), isArchived: true }),
  ],
  [
    'the person opted out',
    school => {
      // Both changes are needed, since a personal choice is ignored until the school offers it.
      Object.assign(sorlaSettings(school).settings, {
        FEATURE_DIRECT_MESSAGING_PERSONAL_PREFERENCE: true,
      });
      preferences(school.region).choose(AMARA, 'directMessaging', false);
    },
  ],
])('neither starts nor sends when %s', async (_, change) => {
  // The conversation has to exist before the change, so that sending is tested apart from
  // starting.
  const { school, as, conversationId } = await start();
  change(school);
  // One person who can't be written to is enough to refuse the whole group.
  const participant = [THEO, AMARA];
  await expect(as(CLARA).startConversation({ participant })).rejects.toMatchObject(REFUSED);
  const sent = as(CLARA).sendMessage({ conversationId, messageBody: 'Hi' });
  await expect(sent).rejects.toMatchObject(REFUSED);
});

it('marks no messages as unread while the module is off', async () => {
  const { school, as, transportFor, conversationId } = await start();
  await as(CLARA).sendMessage({ conversationId, messageBody: 'Hi' });
  const { onStartup } = createClient(LoginManager, transportFor(AMARA));
  // Shows that the message does count as unread, so that the false below can only come from the
  // switched-off module.
  expect((await onStartup({})).hasUnreadDirectMessages).toBe(true);
  sorlaSettings(school).featureToggle.directMessagingEnabled = false;
  expect((await onStartup({})).hasUnreadDirectMessages).toBe(false);
});

it("attaches only the sender's own uploads", async () => {
  const { school, as, conversationId } = await start();
  // The width and height written here are the ones expected in the answer at the end.
  const bytes = new TextEncoder().encode('<svg width="4" height="3"></svg>');
  assets(school).set('photo', { type: 'image/svg+xml', bytes, ownerHash: AMARA });
  const request = { conversationId, assetPath: ['photo'] };
  // The request has no text, but the refusal comes from the owner of the upload: the same request
  // succeeds for AMARA.
  await expect(as(CLARA).sendMessage(request)).rejects.toMatchObject(REFUSED);
  const { attachment } = await as(AMARA).sendMessage(request);
  expect(attachment[0]?.image?.size['raw']).toMatchObject({ width: 4, height: 3 });
});

it('lets only the owner change a role setting, and never an immutable one', async () => {
  const { transportFor } = await start();
  const as = (hash: string) => createClient(MessagingSettings, transportFor(hash));
  const { setting } = await as(CLARA).getRoleMessaging({});
  // Sends back the groups of roles as they were received, since these identify the setting.
  const off = (index: number) => ({ roleType: setting[index]!.roleType, enabled: false });
  // Setting 1 can be changed, so this refusal is due to the missing permission. Below, the
  // permission is there and setting 0 itself is what prevents the change.
  await expect(as(CLARA).setRoleMessaging(off(1))).rejects.toMatchObject(REFUSED);
  await expect(as('helen-marchetti').setRoleMessaging(off(0))).rejects.toThrow('cannot be changed');
});
