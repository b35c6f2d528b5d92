import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import type { GroupRecord } from '#domain/group/group-record.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { GroupContextMenuService } from './group-context-menu-service.ts';
import { createGroupSearch } from './list/find-groups.ts';
import { sortMyGroups } from './list/sort-my-groups.ts';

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
  const { items } = TestBed.inject(RootService).globalMenu() ?? {};
  expect(items?.map(({ name }) => name)).toEqual(names);
});

const group = (name: string, fields: Partial<GroupRecord> = {}) =>
  ({ hash: name, name, description: '', categoryId: 1, ...fields }) as GroupRecord;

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
