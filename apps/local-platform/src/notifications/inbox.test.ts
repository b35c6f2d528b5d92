/*
 * Checks what `inboxOf` shows after the school's switches or the content behind a notification
 * have changed. Notifications are held back at two points: `notify` drops those of a module that
 * is off, for good, while the inbox merely hides stored ones and shows them again later. The tests
 * tell these apart by switching something off, sending, and switching it on again. The bare import
 * of `notify-members.ts` binds no name and is there for what loading it does.
 */
import { create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { PostInfoSchema } from '#generated/post';
import { clock } from '../clock.ts';
import { move, place, remove, save } from '../content/content-store.ts';
import { contentPlatform } from '../content/testing/content-platform.ts';
import '../groups/notify-members.ts';
import { postKind } from '../posts/post.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { inboxOf } from './inbox.ts';
import { type NotificationContent, notify } from './notify.ts';

// The first three rows are recognized by the type of the notification, the last by its action, as
// these lead to the module in different ways.
it.each<[ModuleToggleKey, Partial<NotificationContent>]>([
  [ModuleToggleKey.HALLPASS_ENABLED, { notificationType: 'HALL_PASS_GRANTED' }],
  [ModuleToggleKey.TRACKING_ENABLED, { notificationType: 'BM_PRAISE' }],
  [ModuleToggleKey.FLEX_TIME_ENABLED, { notificationType: 'FLEX_TIME_ACTIVITY_ASSIGNED' }],
  [
    ModuleToggleKey.COMMUNITY_ENABLED,
    { action: { case: 'actionGroupContent', value: { groupHash: 'garden-club' } } },
  ],
])('while %s is off, neither sends nor lists %j', (module, about) => {
  const { school } = testPlatform([]);
  const { featureToggle } = sorlaSettings(school);
  const person = school.people.get('theo-lindqvist')!;
  const send = (title: string) => notify(school, [person], { title, ...about });
  const titles = () => inboxOf(school, person).map(({ title }) => title);

  send('Before');
  notify(school, [person], { title: 'Something else' });
  // The inbox continues with seeded notifications, so just the newest two are compared.
  expect(titles().slice(0, 2)).toEqual(['Something else', 'Before']);
  featureToggle[module] = false;
  send('Meanwhile');
  expect(titles()[0]).toBe('Something else');
  expect(titles()).not.toContain('Before');
  featureToggle[module] = true;
  // "Before" was merely hidden and is back. "Meanwhile" would be the first title if it had been
  // stored.
  expect(titles().slice(0, 2)).toEqual(['Something else', 'Before']);
});

// Groups have a setting of their own besides the module, which stays on here.
it('neither sends nor lists news of groups while groups are off', () => {
  const { school } = testPlatform([]);
  const amara = school.people.get('amara-okonkwo')!;
  const value = { groupHash: 'robotics-team' };
  const send = () => notify(school, [amara], { action: { case: 'actionGroupContent', value } });
  const count = () => inboxOf(school, amara).length;
  const before = count();
  send();
  sorlaSettings(school).settings.FEATURE_ENABLE_GROUPS = false;
  send();
  // The first notification is hidden and the second was dropped. The numbers match because the
  // person had no news of groups at the start, which would be hidden as well.
  expect(count()).toBe(before);
  sorlaSettings(school).settings.FEATURE_ENABLE_GROUPS = true;
  expect(count()).toBe(before + 1);
});

it('says what its post says now, and nothing while the post is blocked or deleted', async () => {
  const { school, as } = contentPlatform();
  const { posts, inGroup, reports, cleanup } = as('clara-whitlock');
  const { contentHash } = await posts.new({ body: 'Batteries' });
  // `contentHash` stands for the post and `contentContextHash` for its place in the group. Edits
  // need the former, the override and the deletion the latter.
  const { contentContextHash } = await inGroup.addContent({
    sorlaGroupHash: 'robotics-team',
    contentHash,
  });
  const amara = school.people.get('amara-okonkwo')!;
  // Takes the text after the first ": " of the body, so the texts in this test must not contain
  // that themselves.
  const news = () =>
    inboxOf(school, amara)
      .filter(({ action }) => action.case === 'actionGroupContent')
      .map(({ body }) => body.split(': ')[1]);
  const edit = (newString: string) => posts.update({ contentHash, body: { newString } });

  await edit('Bring batteries');
  expect(news()).toEqual(['Bring batteries']);
  // This text gets the post blocked, until the override below lets it through unchanged.
  await edit('flagme');
  expect(news()).toEqual([]);
  await reports.override({ contextHash: contentContextHash });
  expect(news()).toEqual(['flagme']);
  await cleanup.delete({ query: { case: 'contentContextHash', value: contentContextHash } });
  expect(news()).toEqual([]);
});

it('does not lead to content that was deleted or moved to a later date', () => {
  const { school } = contentPlatform();
  const theo = school.people.get('theo-lindqvist')!;
  const post = save(school, postKind, { hash: 'clara-whitlock' }, create(PostInfoSchema));
  const { placement } = place(school, post, { type: 'sorla' });
  const { contextHash: contentContextHash } = placement;
  notify(school, [theo], { action: { case: 'actionOpenContent', value: { contentContextHash } } });
  // Counted after sending, so the number includes the notification that comes and goes below.
  const count = inboxOf(school, theo).length;

  move(school, placement, { publishAt: new Date(2030, 0) });
  expect(inboxOf(school, theo)).toHaveLength(count - 1);
  // A post whose time is exactly now counts as published, and its notification returns without
  // being sent again.
  move(school, placement, { publishAt: clock.now() });
  expect(inboxOf(school, theo)).toHaveLength(count);
  remove(school, placement, theo);
  expect(inboxOf(school, theo)).toHaveLength(count - 1);
});
