/*
 * Tests the group pages from the outside: the menu for people with different rights, the round
 * trip of a banner through the form model, the search, the sorting, and marking notifications as
 * read. Tests that need data start a content session for a person first and take services from
 * `TestBed` afterwards. Search and sorting are plain functions and run on small handmade records.
 */
import { EnvironmentInjector, createEnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { GroupNotificationAction } from '#domain/group/group-constants.ts';
import type { GroupRecord } from '#domain/group/group-record.ts';
import { NotificationSchema } from '#generated/notification';
import { groups as platformGroups } from '#local-platform/groups/groups.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { NotificationsFacade } from '#app/shared/notifications/notifications-facade.ts';
import { toGroupInputs, toGroupModel } from './form/group-form-model.ts';
import { GroupContextMenuService } from './group-context-menu-service.ts';
import { createGroupSearch } from './list/find-groups.ts';
import { sortMyGroups } from './list/sort-my-groups.ts';
import { GroupPageService } from './view/group-page-service.ts';

// `undefined` means that no menu opens at all, which differs from an empty menu. The first row
// also fixes the order: an owner's entry for leaving stands before the one for deleting.
it.each([
  ['clara-whitlock', ['Edit', 'Leave Group', 'Delete']],
  ['amara-okonkwo', ['Leave Group']],
  ['mateo-vargas', undefined],
  ['theo-lindqvist', undefined],
  ['ravi-menon', ['Edit', 'Delete']],
])('offers %s in the menu of a group: %j', async (person, names) => {
  await contentSession(person);
  const groups = TestBed.inject(GroupsFacade);
  await groups.whenLoaded();
  const group = groups.getGroup('robotics-team')!;
  TestBed.inject(GroupContextMenuService).onGroupContextMenu({ group, x: 0, y: 0 });
  // Without an opened menu there is nothing to destructure, so the fallback leaves `items`
  // undefined, as the rows without actions expect.
  const { items } = TestBed.inject(RootService).globalMenu() ?? {};
  expect(items?.map(({ name }) => name)).toEqual(names);
});

it('keeps the uploaded banner of a group that is edited', async () => {
  const { school } = await contentSession('clara-whitlock');
  const groups = TestBed.inject(GroupsFacade);
  await groups.whenLoaded();
  const { hash, banner } = [...platformGroups(school).values()].find(
    one => one.banner.case === 'bannerAsset',
  )!;
  // Converts the record to the form model and back without a change in between, so a banner that
  // gets lost in either direction fails the test.
  expect(toGroupInputs(toGroupModel(groups.getGroup(hash)!, '')).banner).toEqual(banner);
});

/**
 * Holds just the fields that the search and the sorting read, hence the cast. The name doubles as
 * the hash, so `parentGroupHash: 'C'` refers to the group named C.
 */
const group = (name: string, fields: Partial<GroupRecord> = {}) =>
  ({ hash: name, name, description: '', categoryId: 1, ...fields }) as GroupRecord;

// The last row combines both filters: "garden" finds Garden, but its category is 1, so the filter
// for category 2 removes it. "beans" occurs only in the description.
it.each([
  ['', [], []],
  ['', [2], ['Soccer']],
  ['gardn', [], ['Garden']],
  ['beans', [], ['Garden']],
  ['garden', [2], []],
])('the search for "%s" in the categories %j finds %j', (text, categories, names) => {
  const search = createGroupSearch([
    group('Garden', { description: '<p>Beans &amp; peas</p>' }),
    group('Soccer', { categoryId: 2 }),
  ]);
  expect(search(text, categories).map(({ name }) => name)).toEqual(names);
});

it('lists schools first, then their groups', () => {
  const groups = [group('A'), group('B', { parentGroupHash: 'C' }), group('C', { isParent: true })];
  expect(sortMyGroups(groups).map(({ name }) => name)).toEqual(['C', 'B', 'A']);
});

it('marks what an opened group shows as read, and not what is published later', async () => {
  await contentSession('amara-okonkwo');
  const router = TestBed.inject(Router);
  router.resetConfig([{ path: 'groups/view/:groupHash', children: [] }]);
  await router.navigateByUrl('/groups/view/garden-club');
  // Provides the page service in an injector of its own, which takes all other dependencies from
  // the test's injector. No page component is needed.
  createEnvironmentInjector([GroupPageService], TestBed.inject(EnvironmentInjector)).get(
    GroupPageService,
  );
  TestBed.tick();

  const notifications = TestBed.inject(NotificationsFacade);
  const arrive = (
    notificationId: string,
    minutes: number,
    action: number = GroupNotificationAction.FEED,
  ) => {
    const value = { groupHash: 'garden-club', action };
    // A negative number of minutes lies in the past: -5 gives a time 300,000 ms before now.
    const timestamp = BigInt(Date.now() + minutes * 60_000);
    notifications.add(
      create(NotificationSchema, {
        notificationId,
        action: { case: 'actionGroupContent', value },
        timestamp,
      }),
    );
    // Runs pending effects, so each notification is handled before the next one arrives.
    TestBed.tick();
  };
  arrive('older', -5);
  arrive('request', -5, GroupNotificationAction.MEMBERS);
  arrive('later', 5);
  // "older" disappears as read. "request" is just as old, but its action concerns members and not
  // the feed, so it stays, and "later" stays because its time is after the opening.
  expect(notifications.entries().map(({ id }) => id)).toEqual(['request', 'later']);
});
