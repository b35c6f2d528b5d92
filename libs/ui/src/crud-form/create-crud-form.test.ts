import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form, required, validate } from '@angular/forms/signals';
import { expect, it, vi } from 'vitest';
import { CHECK_RUNNING } from '../form/form-control-base.ts';
import { createCrudForm } from './create-crud-form.ts';
import { toFormValue } from './to-form-value.ts';

interface Reason {
  readonly id: number;
  readonly name: string;
  readonly points: number;
}
const stored: Reason = { id: 4, name: 'Late bus', points: 0 };

function setUp() {
  const draft = signal({ name: '', points: 5 });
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
  const crud = TestBed.runInInjectionContext(() =>
    createCrudForm<Reason, string>({
      ...calls,
      form: form(draft, path => {
        required(path.name);
        validate(path, () => (isUploading() ? { kind: CHECK_RUNNING } : undefined));
      }),
      onSetForm: reason => draft.set(toFormValue({ name: '', points: 5 }, reason)),
    }),
  );
  return { crud, draft, isUploading, ...calls };
}

it('creates a record once the form is valid', async () => {
  const { crud, draft, create, onSuccess } = setUp();
  await crud.init();
  expect([crud.submitLabel(), crud.deleteLabel(), draft().points]).toEqual(['Create', 'Cancel', 5]);
  await crud.submit();
  expect([crud.formState(), crud.canSubmit()]).toEqual(['invalid', true]);
  draft.update(held => ({ ...held, name: 'Gym' }));
  await Promise.all([crud.submit(), crud.submit()]);
  expect(create).toHaveBeenCalledOnce();
  expect(onSuccess).toHaveBeenCalledExactlyOnceWith('create', 'created');
});

it('edits a record with its own values, and keeps the form when saving fails', async () => {
  const { crud, draft, update, onError, onSuccess } = setUp();
  await crud.init(4);
  expect([crud.submitLabel(), draft()]).toEqual(['Save', { name: 'Late bus', points: 0 }]);
  const reason = new Error('No connection');
  update.mockRejectedValueOnce(reason);
  await crud.submit();
  expect(onError).toHaveBeenCalledExactlyOnceWith('update', reason);
  expect([crud.canSubmit(), draft().name]).toEqual([true, 'Late bus']);
  await crud.submit();
  expect(onSuccess).toHaveBeenCalledExactlyOnceWith('update', 'updated 4');
});

it('deletes only what is stored, after asking', async () => {
  const { crud, onDelete, onCancel, onSuccess, ...calls } = setUp();
  await crud.init();
  await crud.confirmDelete();
  expect([onCancel.mock.calls.length, onDelete.mock.calls.length]).toEqual([1, 0]);
  await crud.init(4);
  onDelete.mockResolvedValueOnce(false);
  await crud.confirmDelete();
  expect(calls.delete).not.toHaveBeenCalled();
  await crud.confirmDelete();
  expect(onSuccess).toHaveBeenCalledExactlyOnceWith('delete', 'deleted');
});

it('can not be submitted until the record is here', async () => {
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

it('does not delete the record before in place of one that could not be loaded', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { crud, get, ...calls } = setUp();
  await crud.init(4);
  get.mockRejectedValueOnce(new Error('No connection'));
  await crud.init(5);
  await crud.confirmDelete();
  expect(calls.delete).not.toHaveBeenCalled();
});

it('counts a file that is still being uploaded as a change', async () => {
  const { crud, isUploading } = setUp();
  await crud.init(4);
  expect(crud.isChanged()).toBe(false);
  isUploading.set(true);
  expect(crud.isChanged()).toBe(true);
});
