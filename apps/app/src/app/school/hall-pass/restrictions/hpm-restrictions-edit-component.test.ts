/*
 * Runs the restriction editor in a real overlay against the local test platform, and checks two
 * things in each saving or deleting case: the type with which the overlay closes and the name left
 * in the store. `openEditor` sets up both and returns them as `closed` and `stored`. The tests act
 * through the document's buttons and input, as a user would, and wait for each asynchronous step.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { expect, test, vi } from 'vitest';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { membershipListManager } from '#local-platform/membership-list/membership-list-manager.ts';
import { membershipLists } from '#local-platform/membership-list/membership-lists.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { HpmRestrictionsEditComponent } from './hpm-restrictions-edit-component.ts';

/**
 * Retries until the button exists. The last match is taken because a question dialog opened over
 * the editor has a button with the same text, 'Delete', further down in the document.
 */
const button = (text: string) =>
  vi.waitUntil(() =>
    [...document.querySelectorAll('button')].findLast(one => one.textContent.trim() === text),
  );

/**
 * `listId` changes only which list the editor opens; `stored` still looks at 'East wing'. It reads
 * the store on each call, so it gives the new name after a save and undefined after a deletion.
 */
function openEditor(listId?: number) {
  const { school, transport } = testPlatform([membershipListManager], {
    caller: 'helen-marchetti',
  });
  const lists = membershipLists(school);
  const group = [...lists.values()].find(({ name }) => name === 'East wing')!;
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: PeopleSelectorService, useValue: {} },
    ],
  });
  const closed = vi.fn();
  TestBed.inject(ModalOverlayService)
    .open(HpmRestrictionsEditComponent, {
      data: { listType: MembershipListType.NO_PARTY, listId: listId ?? group.id },
    })
    .afterClosed.subscribe(({ type }) => void closed(type));
  return { closed, stored: () => lists.get(group.id)?.name };
}

async function rename(name: string): Promise<void> {
  const field = await vi.waitUntil(() => document.querySelector<HTMLInputElement>('form input'));
  field.value = name;
  // Setting `value` from a script fires no event, so without this one the form would keep the old
  // name.
  field.dispatchEvent(new Event('input'));
}

test('an untouched group is only closed', async () => {
  const { closed, stored } = openEditor();
  // The button reads 'Close' only because the name is unchanged; after a rename it would read
  // 'Save'.
  (await button('Close')).click();
  await vi.waitFor(() => expect(closed).toHaveBeenCalledWith('close'));
  expect(stored()).toBe('East wing');
});

test('a renamed group is saved, but not without a name', async () => {
  const { closed, stored } = openEditor();
  await rename('');
  expect((await button('Save')).disabled).toBe(true);
  await rename('West wing');
  await vi.waitFor(async () => expect((await button('Save')).disabled).toBe(false));
  (await button('Save')).click();
  await vi.waitFor(() => expect(closed).toHaveBeenCalledWith('submit'));
  expect(stored()).toBe('West wing');
});

test('a group is deleted once the user has agreed', async () => {
  const { closed, stored } = openEditor();
  (await button('Delete')).click();
  await vi.waitFor(() => expect(document.body.textContent).toContain('delete this list?'));
  // The first click has only opened the question, so the group must still be there. The next click
  // reaches the dialog's own 'Delete' button.
  expect(stored()).toBe('East wing');
  (await button('Delete')).click();
  await vi.waitFor(() => expect(closed).toHaveBeenCalledWith('delete'));
  expect(stored()).toBeUndefined();
});

test('a group that is gone closes the editor', async () => {
  // No list has this id, so loading fails and the editor closes itself without a click.
  const { closed } = openEditor(999);
  await vi.waitFor(() => expect(closed).toHaveBeenCalledWith('escape'));
});
