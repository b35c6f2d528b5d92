import { linkedSignal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form } from '@angular/forms/signals';
import { provideRouter } from '@angular/router';
import { create } from '@bufbuild/protobuf';
import { expect, it, vi } from 'vitest';
import { MembershipListSchema } from '#generated/membership_list';
import { RESTRICTION_SOURCE, type RestrictionSource } from '../source/restriction-source.ts';
import { USER_LISTS } from '../source/user-lists.ts';
import { FormRestrictionInputComponent } from './form-restriction-input-component.ts';
import { requireCondition } from './require-condition.ts';
import type { RestrictionValue } from './restriction-kinds.ts';

const listOf = (memberCount: number, listId = 7) =>
  create(MembershipListSchema, { listId, memberCount });

async function render(value?: RestrictionValue, allowMultiple = false) {
  const source = {
    options: vi.fn<RestrictionSource['options']>().mockResolvedValue([
      { label: 'Student', value: 'student' },
      { label: 'Teacher', value: 'teacher' },
    ]),
    people: vi.fn<RestrictionSource['people']>().mockResolvedValue(listOf(3)),
    editPeople: vi.fn<RestrictionSource['editPeople']>(),
  };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: RESTRICTION_SOURCE, useValue: source },
      { provide: USER_LISTS, useValue: () => Promise.resolve([]) },
    ],
  });
  const fixture = TestBed.createComponent(FormRestrictionInputComponent);
  fixture.componentRef.setInput('membershipListType', 'PASS_RESTRICTION');
  fixture.componentRef.setInput('value', value);
  fixture.componentRef.setInput('allowMultiple', allowMultiple);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  return {
    source,
    element,
    input: fixture.componentInstance,
    value: () => fixture.componentInstance.value(),
    press: async (name: string) => {
      const buttons = [...element.querySelectorAll('button')];
      buttons.find(button => button.textContent.trim() === name)!.click();
      await fixture.whenStable();
    },
    switchOver: async () => {
      element.querySelector<HTMLElement>('[role=switch]')!.click();
      await fixture.whenStable();
    },
    /** Opens the select for the kind, or the one for its condition. */
    choose: async (select: 0 | 1, option: string) => {
      element.querySelectorAll<HTMLElement>('[role=combobox]')[select]!.click();
      await fixture.whenStable();
      const rows = [...document.querySelectorAll<HTMLElement>('[role=option]')];
      rows.find(row => row.textContent.trim() === option)!.click();
      document.querySelector<HTMLElement>('.cdk-overlay-backdrop')?.click();
      await fixture.whenStable();
    },
  };
}

it('contains no conditions while it is off, and is unchanged once everything is undone', async () => {
  const saved = { id: 3, roles: ['student', 'teacher'], grades: [] };
  const { value, switchOver, choose } = await render(saved);
  await switchOver();
  expect(value()).toEqual({ id: 3 });
  await switchOver();
  expect(value()).toBe(saved);
  await choose(1, 'Student');
  expect(value()).toEqual({ id: 3, roles: ['teacher'] });
  await choose(1, 'Student');
  expect(value()).toBe(saved);
});

it('is incomplete while it is on without a condition', async () => {
  const { input, switchOver, choose } = await render();
  expect(input.isIncomplete()).toBe(false);
  await switchOver();
  expect(input.isIncomplete()).toBe(true);
  await choose(0, 'Role');
  expect(input.isIncomplete()).toBe(true);
  await choose(1, 'Student');
  expect(input.isIncomplete()).toBe(false);
});

it('contains only the conditions of the chosen kind, and keeps the others for later', async () => {
  const { value, switchOver, choose } = await render();
  await switchOver();
  await choose(0, 'Role');
  await choose(1, 'Student');
  expect(value()).toEqual({ roles: ['student'] });
  await choose(0, 'Grade');
  expect(value()).toBeUndefined();
  await choose(0, 'Role');
  expect(value()).toEqual({ roles: ['student'] });
});

it('contains the conditions of several kinds if that is allowed', async () => {
  const { element, value, choose } = await render({ grades: ['7'] }, true);
  await choose(0, 'Role');
  await choose(1, 'Student');
  expect(value()).toEqual({ grades: ['7'], roles: ['student'] });
  expect(element.textContent).not.toContain('Restrictions cannot have more than 1');
});

it('also contains the ID of a new list of people', async () => {
  const { value, source, press } = await render({ id: 3, membershipListId: 7 });
  source.people.mockResolvedValue(listOf(2, 8));
  source.editPeople.mockResolvedValue(listOf(2, 8));
  await press('3 people');
  expect(source.editPeople).toHaveBeenCalledWith('PASS_RESTRICTION', { listId: 7 });
  expect(value()).toMatchObject({ id: 3, membershipList: { listId: 8 }, membershipListId: 8 });
});

it('counts the people who are on the list now, and takes an emptied one for no condition', async () => {
  const saved = { membershipListId: 7, membershipList: { listId: 7, memberCount: 12 } };
  const { source, element, input, press } = await render(saved);
  expect(element.textContent).toContain('3 people');
  expect(input.isIncomplete()).toBe(false);
  source.editPeople.mockResolvedValue(listOf(0));
  await press('3 people');
  expect(element.textContent).toContain('Select people');
  expect(input.isIncomplete()).toBe(true);
});

it('allows one kind of condition, and counts those that are not on display', async () => {
  const { element, input, choose } = await render({ grades: ['7'] });
  await choose(0, 'Role');
  expect(input.hasSeveral()).toBe(false);
  await choose(1, 'Student');
  expect(input.hasSeveral()).toBe(true);
  expect(element.textContent).toContain('Restrictions cannot have more than 1');
});

it('shows all conditions of a restriction with several kinds, with a warning', async () => {
  const { element } = await render({ roles: ['student'], grades: ['7'] });
  expect(element.querySelectorAll('sl-restriction-condition')).toHaveLength(2);
  expect(element.textContent).toContain('Restrictions cannot have more than 1');
});

it('lets the form be saved again once only one of several kinds has a condition', async () => {
  const { source, input, press } = await render({ roles: ['student'], membershipListId: 7 });
  const model = linkedSignal(() => ({ restriction: input.value() }));
  const fields = TestBed.runInInjectionContext(() =>
    form(model, path => requireCondition(path, () => input)),
  );
  expect(fields().valid()).toBe(false);
  source.editPeople.mockResolvedValue(listOf(0));
  await press('3 people');
  expect(fields().valid()).toBe(true);
});

it('names a deleted sticker, which can be taken out', async () => {
  const { element, value } = await render({ id: 3, stickerIds: [7] });
  const chip = element.querySelector<HTMLButtonElement>(
    '[aria-label="Remove Deleted or inactive"]',
  );
  chip!.click();
  expect(value()).toEqual({ id: 3 });
});
