/*
 * Tests the form logic against a fake backend, mostly without rendering anything. `setUp` joins a
 * small signal form to mocked calls, and each test then steers the answers: rejected, late, or
 * changed by a colleague. Since saving an existing record reads it again first, a test that queues
 * an answer for `get` after `init` is deciding what that second read finds. Much of the suite
 * protects two promises: typed input survives failures, and an answer for an earlier record never
 * touches the one now open.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form, required, validate } from '@angular/forms/signals';
import { Code, ConnectError } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { SystemAlertSnackBarService } from '../alert/system-alert-snack-bar-service.ts';
import { CHECK_RUNNING } from '../form/form-control-base.ts';
import { createCrudForm } from './create-crud-form.ts';
import { CrudFormMessages } from './crud-form-messages.ts';
import { SlCrudFormActionsComponent } from './sl-crud-form-actions-component.ts';
import { toFormValue } from './to-form-value.ts';

/**
 * `isActive` is deliberately absent from the form's value below. It stands for data that an update
 * has to carry along although the user can't see it.
 */
interface Reason {
  readonly id: number;
  readonly name: string;
  readonly points: number;
  readonly days: readonly string[];
  readonly isActive: boolean;
}
/**
 * The 0 matters: it differs from the default of 5 in `BLANK`, so a test notices if a falsy stored
 * value is replaced by the default.
 */
const stored: Reason = { id: 4, name: 'Late bus', points: 0, days: ['Monday'], isActive: true };
const BLANK = { name: '', points: 5, days: [] as readonly string[] };

/**
 * Returns the mocks next to the form, so that a test can replace single answers with the `…Once`
 * methods and leave the defaults for the rest.
 */
function setUp() {
  const draft = signal(BLANK);
  const isUploading = signal(false);
  const calls = {
    get: vi.fn(() => Promise.resolve(stored)),
    create: vi.fn(() => Promise.resolve('created')),
    update: vi.fn((reason: Reason) => Promise.resolve(`updated ${reason.id}`)),
    delete: vi.fn(() => Promise.resolve('deleted')),
    onDelete: vi.fn(() => Promise.resolve(true)),
    onCancel: vi.fn(),
    onSuccess: vi.fn(),
    onError: vi.fn(),
  };
  // `createCrudForm` calls `inject`, which throws outside an injection context.
  const crud = TestBed.runInInjectionContext(() =>
    createCrudForm<Reason, string>({
      ...calls,
      form: form(draft, path => {
        required(path.name);
        validate(path, () => (isUploading() ? { kind: CHECK_RUNNING } : undefined));
        // Allows 10 points per day. The blank form breaks this rule as well, as 5 is more than 0
        // days allow; with one day, up to 10 points pass. Because the rule spans two fields,
        // changes by two people can each be valid and still clash.
        validate(path.points, ({ value, valueOf }) =>
          value() > valueOf(path.days).length * 10 ? { kind: 'tooMany' } : undefined,
        );
      }),
      onSetForm: reason => draft.set(toFormValue(BLANK, reason)),
    }),
  );
  return { crud, draft, isUploading, ...calls };
}

it('creates a record once the form is valid', async () => {
  const { crud, draft, create, onSuccess } = setUp();
  await crud.init();
  expect([crud.submitLabel(), crud.deleteLabel(), draft().points]).toEqual(['Create', 'Cancel', 5]);
  await crud.submit();
  // "invalid" must not block the next attempt, or a corrected form could never be sent.
  expect([crud.formState(), crud.canSubmit()]).toEqual(['invalid', true]);
  draft.update(held => ({ ...held, name: 'Gym', days: ['Friday'] }));
  // The first call leaves the submittable states before it waits for anything, so the second
  // returns without creating a duplicate.
  await Promise.all([crud.submit(), crud.submit()]);
  expect(create).toHaveBeenCalledOnce();
  expect(onSuccess).toHaveBeenCalledExactlyOnceWith('create', 'created');
});

it('edits a record with its own values, and keeps the form when saving fails', async () => {
  const { crud, draft, update, onError, onSuccess } = setUp();
  await crud.init(4);
  expect([crud.submitLabel(), draft()]).toEqual([
    'Save',
    { name: 'Late bus', points: 0, days: ['Monday'] },
  ]);
  const reason = new Error('No connection');
  // Only the first save fails. The second one below gets the default answer, which shows that the
  // form can be sent again without reopening it.
  update.mockRejectedValueOnce(reason);
  await crud.submit();
  expect(onError).toHaveBeenCalledExactlyOnceWith('update', reason);
  expect([crud.canSubmit(), draft().name]).toEqual([true, 'Late bus']);
  await crud.submit();
  expect(onSuccess).toHaveBeenCalledExactlyOnceWith('update', 'updated 4');
});

// Each row holds a title, the user's changes, the colleague's changes and what has to be saved.
// For the same field the user wins: 2 against 3 gives 2. Lists are merged by entry: from Monday,
// the user removes Monday and the colleague adds Friday, which leaves only Friday.
it.each<[string, ...Partial<Reason>[]]>([
  ['another field', { name: 'Snow' }, { points: 3 }, { name: 'Snow', points: 3 }],
  ['the same field', { points: 2 }, { points: 3 }, { points: 2 }],
  ['a list', { name: 'Snow' }, { days: ['Friday'] }, { name: 'Snow', days: ['Friday'] }],
  ['the same list', { days: [] }, { days: ['Monday', 'Friday'] }, { days: ['Friday'] }],
  ['what the form does not show', { name: 'Snow' }, { isActive: false }, { isActive: false }],
])("merges the user's changes with those of a colleague to %s", async (...texts) => {
  const [, own = {}, colleagues, saved] = texts;
  const { crud, draft, get, update } = setUp();
  await crud.init(4);
  draft.update(held => ({ ...held, ...own }));
  // Answers the read inside `submit`, because `init` has already used the default answer.
  get.mockResolvedValueOnce({ ...stored, ...colleagues });
  await crud.submit();
  // Puts the form's values over the record passed to `update`, as a real `update` would. That is
  // how `isActive`, which only the record contains, can be checked too.
  expect({ ...update.mock.calls[0]![0], ...draft() }).toMatchObject(saved!);
});

// `arrived` tells for each lost answer whether the backend had stored the values anyway, and
// `canRead` whether the record can be read afterwards. The form can't know the first, so each
// combination has to end in the same result.
it.each([
  { arrived: [true], canRead: true },
  { arrived: [true], canRead: false },
  { arrived: [false], canRead: true },
  { arrived: [false], canRead: false },
  { arrived: [true, false], canRead: true },
  { arrived: [true, false], canRead: false },
  { arrived: [false, true], canRead: false },
])(
  'saves what was changed back after answers were lost: $arrived, $canRead',
  async ({ arrived, canRead }) => {
    const { crud, draft, get, update } = setUp();
    await crud.init(4);
    const opened = draft();
    let saved = stored;
    // The copy is needed: `merge` takes an identical object for a record that can't be read again,
    // and skips the merging.
    get.mockImplementation(() => Promise.resolve({ ...saved }));
    draft.set({ name: 'Snow', points: 0, days: ['Monday', 'Friday'] });
    for (const hasArrived of arrived) {
      update.mockImplementationOnce(() => {
        if (hasArrived) saved = { ...saved, ...draft() };
        // Queued only now, after `submit` has read the record, so the rejection hits the read that
        // follows the lost answer.
        if (!canRead) get.mockRejectedValueOnce(new Error('No connection'));
        return Promise.reject(new GrpcError(new ConnectError('', Code.DeadlineExceeded)));
      });
      await crud.submit();
      // The user goes back to the opened values. If "Snow" was stored, comparing with the opened
      // values alone would find no change, and "Snow" would stay.
      draft.set(opened);
    }
    // A colleague's change on top. The last save must keep these 3 points while it restores the
    // name and the days.
    saved = { ...saved, points: 3 };
    await crud.submit();
    expect(draft()).toEqual({ ...opened, points: 3 });
  },
);

// After a timeout, "Snow" may be stored, so it joins the versions in the baseline and the original
// name counts as a change against it. A rejected argument was certainly not saved, so going back
// to the original leaves nothing to save.
it.each([
  { code: Code.DeadlineExceeded, isChanged: true },
  { code: Code.InvalidArgument, isChanged: false },
])('counts what was changed back only if it may be saved: $isChanged', async row => {
  const { crud, draft, update } = setUp();
  await crud.init(4);
  const opened = draft();
  draft.update(held => ({ ...held, name: 'Snow' }));
  update.mockRejectedValueOnce(new GrpcError(new ConnectError('', row.code)));
  await crud.submit();
  draft.set(opened);
  expect(crud.isChanged()).toBe(row.isChanged);
});

it("shows a conflict with a colleague's changes, and keeps the input when loading fails", async () => {
  const { crud, draft, get, update, onError } = setUp();
  await crud.init(4);
  draft.update(held => ({ ...held, points: 9 }));
  const reason = new Error('No connection');
  // Fails the read before the save, so the attempt ends before `update` is reached.
  get.mockRejectedValueOnce(reason);
  await crud.submit();
  expect(onError).toHaveBeenCalledExactlyOnceWith('update', reason);
  expect([crud.canSubmit(), crud.isChanged(), draft().points]).toEqual([true, true, 9]);

  const warning = vi.spyOn(TestBed.inject(SystemAlertSnackBarService), 'warning');
  // With one day, 9 points were valid. The colleague has removed all days, so the limit drops to 0
  // and the merged form is invalid, although neither person entered anything wrong.
  get.mockResolvedValueOnce({ ...stored, days: [] });
  await crud.submit();
  expect(warning).toHaveBeenCalledExactlyOnceWith(CrudFormMessages.CHANGED_MEANWHILE);
  expect([crud.formState(), draft().days, draft().points]).toEqual(['invalid', [], 9]);
  expect(update).not.toHaveBeenCalled();
});

it('blames nobody else when the form has become invalid by itself, as when a time passes', async () => {
  const { crud, isUploading, get, update } = setUp();
  await crud.init(4);
  const warning = vi.spyOn(TestBed.inject(SystemAlertSnackBarService), 'warning');
  // The form becomes invalid during the read, but the record comes back with equal content. The
  // warning depends on a difference in the record, not on the invalid form alone.
  get.mockImplementationOnce(() => {
    isUploading.set(true);
    return Promise.resolve({ ...stored });
  });
  await crud.submit();
  expect([crud.formState(), update.mock.calls.length]).toEqual(['invalid', 0]);
  expect(warning).not.toHaveBeenCalled();
});

it('focuses the first error after each attempt to save, and not while the user is typing', async () => {
  const { crud, draft } = setUp();
  await crud.init();
  const fixture = TestBed.createComponent(SlCrudFormActionsComponent);
  fixture.componentRef.setInput('crud', crud);
  fixture.componentRef.setInput('formId', 'reason');
  const page = document.createElement('form');
  page.id = 'reason';
  page.innerHTML = '<input aria-invalid="true" />';
  document.body.append(page);
  const [field] = page.querySelectorAll('input');
  field!.scrollIntoView = () => undefined;
  await crud.submit();
  await fixture.whenStable();
  expect(document.activeElement).toBe(field);

  field!.blur();
  // "Gym" makes the form valid and the empty name makes it invalid again. The public `formState`
  // therefore returns to "invalid" without a new attempt, so focus must not depend on it alone;
  // `refusals` stays at 1 until the next `submit`.
  for (const name of ['Gym', '']) {
    draft.set({ ...BLANK, name, days: ['Friday'] });
    await fixture.whenStable();
  }
  expect(document.activeElement).not.toBe(field);
  await crud.submit();
  await fixture.whenStable();
  expect(document.activeElement).toBe(field);
  page.remove();
});

it('asks before it deletes, and deletes only stored records', async () => {
  const { crud, onDelete, onCancel, onSuccess, ...calls } = setUp();
  await crud.init();
  await crud.confirmDelete();
  // A new record has nothing to delete, so the call acts as cancel. No question comes up, as the
  // form is unchanged.
  expect([onCancel.mock.calls.length, onDelete.mock.calls.length]).toEqual([1, 0]);
  await crud.init(4);
  onDelete.mockResolvedValueOnce(false);
  await crud.confirmDelete();
  expect(calls.delete).not.toHaveBeenCalled();
  await crud.confirmDelete();
  expect(onSuccess).toHaveBeenCalledExactlyOnceWith('delete', 'deleted');
});

it("can't be submitted until the record has loaded", async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { crud, get, create, update } = setUp();
  get.mockRejectedValueOnce(new Error('No connection'));
  await crud.init(4);
  await crud.submit();
  expect([crud.formState(), crud.canSubmit()]).toEqual(['failed', false]);
  expect([...create.mock.calls, ...update.mock.calls]).toEqual([]);
  await crud.init(4);
  expect(crud.canSubmit()).toBe(true);
});

it("doesn't delete the previous record instead of one that could not be loaded", async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { crud, get, ...calls } = setUp();
  await crud.init(4);
  get.mockRejectedValueOnce(new Error('No connection'));
  // The id is already 5 when loading fails, but `source` still holds record 4. `confirmDelete`
  // would pass that one on; it stops because "failed" isn't a state that can be submitted.
  await crud.init(5);
  await crud.confirmDelete();
  expect(calls.delete).not.toHaveBeenCalled();
});

it('counts a file that is still being uploaded as a change', async () => {
  const { crud, isUploading } = setUp();
  await crud.init(4);
  expect(crud.isChanged()).toBe(false);
  // The draft stays the same. The running check is the only sign that something would be lost.
  isUploading.set(true);
  expect(crud.isChanged()).toBe(true);
});

it('shows the last opened record, even if an earlier call is answered later', async () => {
  const { crud, draft, get, update, onSuccess } = setUp();
  const answers = new Map<unknown, () => void>();
  const later = (key: unknown) => new Promise<void>(resolve => answers.set(key, resolve));
  get.mockImplementation(async () => {
    // The number of calls so far serves as the id, which works because each `init` calls `get`
    // before it first waits.
    const id = get.mock.calls.length;
    await later(id);
    return { ...stored, id, name: `Reason ${id}` };
  });
  const [first, second] = [crud.init(1), crud.init(2)];
  // The second record is answered first. The late answer for the first one then finds that another
  // `init` has taken over, and is dropped.
  answers.get(2)!();
  await second;
  answers.get(1)!();
  await first;
  expect([crud.source()?.id, draft().name]).toEqual([2, 'Reason 2']);

  get.mockResolvedValue(stored);
  update.mockImplementation(() => later('update').then(() => 'updated'));
  const saving = crud.submit();
  // `submit` reads the record before it updates. Opening another form earlier would end the
  // attempt during that read and never test a late answer to `update`.
  await vi.waitFor(() => expect(update).toHaveBeenCalled());
  await crud.init();
  draft.update(held => ({ ...held, name: 'Gym' }));
  answers.get('update')!();
  await saving;
  // The late answer must not mark "Gym" as saved, nor report a success that would close the new
  // form.
  expect([crud.isNew(), crud.isChanged(), draft().name]).toEqual([true, true, 'Gym']);
  expect(onSuccess).not.toHaveBeenCalled();
});
