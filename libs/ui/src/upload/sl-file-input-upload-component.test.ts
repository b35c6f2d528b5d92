/*
 * Drives the upload field through a host form and compares value, validity and preview with what
 * is expected. `render` builds the host with a fake uploader whose uploads stay open until a test
 * calls `finish` or `fail`, so a test decides when and in which order they are answered. `pick`
 * and `press` stand for the user, and `state` returns the value, the validity and the image URL,
 * in that order.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormField, form, required } from '@angular/forms/signals';
import { provideRouter } from '@angular/router';
import { expect, test, vi } from 'vitest';
import { FailureService } from '../failure/failure-service.ts';
import { FileUploader } from '../source/file-uploader.ts';
import { SlFileInputUploadComponent } from './sl-file-input-upload-component.ts';

/**
 * Binds the field to a real form. The value is required, so an empty field is invalid even when no
 * upload is involved.
 */
@Component({
  imports: [FormField, SlFileInputUploadComponent],
  template: `<sl-file-input-upload [formField]="fields.logo" [fallback]="fallback()" />`,
})
class HostComponent {
  readonly model = signal({ logo: 'old' });
  readonly fields = form(this.model, ({ logo }) => required(logo));
  readonly fallback = signal<string | undefined>(undefined);
}

async function render(fallback?: string) {
  // Makes preview URLs predictable: the file `a` gets `blob:a`, which differs from the stored
  // asset `a`.
  Object.assign(URL, {
    createObjectURL: ({ name }: File) => `blob:${name}`,
    revokeObjectURL: vi.fn(),
  });
  // Has one entry per call of `uploadFile`, in call order, so a retry of the first upload is
  // `uploads[1]`.
  const uploads: { finish(): void; fail(): void; signal: AbortSignal | undefined }[] = [];
  const uploadFile: FileUploader['uploadFile'] = ({ name }, _, options) =>
    new Promise((resolve, reject) =>
      uploads.push({
        // The asset ID is the file name, so picking `b` ends with the value `b`.
        finish: () => resolve(name),
        fail: () => reject(new Error('offline')),
        signal: options?.signal,
      }),
    );
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: FileUploader, useValue: { uploadFile } },
      { provide: FailureService, useValue: { report: vi.fn() } },
    ],
  });
  const fixture = TestBed.createComponent(HostComponent);
  fixture.componentInstance.fallback.set(fallback);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const field = fixture.componentInstance.fields.logo;
  return {
    fixture,
    uploads,
    state: () => [
      field().value(),
      field().valid(),
      element.querySelector('img')?.getAttribute('src'),
    ],
    element,
    pick: async (name: string, type = 'image/png') => {
      const input = element.querySelector('input')!;
      const value = [new File([], name, { type })];
      // A plain array can't be assigned to `files`, so the property is redefined. It must be
      // configurable, or a second pick on the same input would throw.
      Object.defineProperty(input, 'files', { configurable: true, value });
      input.dispatchEvent(new Event('change'));
      await fixture.whenStable();
    },
    // Searches the whole document, because dialogs open outside the host element. While the button
    // is missing, the click throws and `waitFor` tries again, for up to 5000 ms.
    press: (name: string) =>
      vi.waitFor(
        () =>
          [...document.querySelectorAll('button')]
            .find(one => one.textContent.trim() === name)!
            .click(),
        5000,
      ),
  };
}

test('the form waits for each upload, and a second pick cancels the first', async () => {
  const { uploads, state, pick } = await render();
  expect(state()).toEqual(['old', true, 'old']);
  await pick('a');
  await pick('b');
  expect(uploads.map(({ signal }) => signal?.aborted)).toEqual([true, false]);
  expect(state()).toEqual(['old', false, 'blob:b']);

  // The cancelled upload is answered last, and its result `a` must not replace `b`.
  uploads[1]!.finish();
  uploads[0]!.finish();
  await expect.poll(state).toEqual(['b', true, 'blob:b']);
  await pick('c');
  expect(state()).toEqual(['b', false, 'blob:c']);
});

test('refuses a file that is no picture, and keeps the value', async () => {
  const { uploads, state, pick, element } = await render();
  await pick('a');
  uploads[0]!.finish();
  await expect.poll(state).toEqual(['a', true, 'blob:a']);
  await pick('notes.txt', 'text/plain');
  // The image changes from `blob:a` to `a`, because a refusal puts back a stored picture, which
  // has no local file.
  expect(state()).toEqual(['a', true, 'a']);
  expect(document.body.textContent).toContain('This is not a picture, or it is damaged: notes.txt');

  // This file passes the type check, as its type is `image/png`. Only the error event of the image
  // shows that it can't be displayed.
  await pick('renamed.png');
  element.querySelector('img')!.dispatchEvent(new Event('error'));
  await expect.poll(() => document.body.textContent).toContain('damaged: renamed.png');
  expect(state()[0]).toBe('a');
});

test('a value from the form replaces a running upload', async () => {
  const { fixture, uploads, state, pick } = await render();
  await pick('a');
  // The upload is still open here. The new value takes the place of the picked picture, so nothing
  // is left to upload.
  fixture.componentInstance.model.set({ logo: 'other' });
  await fixture.whenStable();
  expect(uploads[0]!.signal?.aborted).toBe(true);
  expect(state()).toEqual(['other', true, 'other']);
});

// The second column is the state after the removal. With the fallback `old` the value stays the
// same, so the error must disappear without a change of value. Without a fallback the field ends
// up empty, and therefore invalid.
test.each([
  ['default', ['default', true, 'default']],
  ['old', ['old', true, 'old']],
  [undefined, ['', false, undefined]],
])('a failed upload blocks the form until it is removed (fallback: %s)', async (fallback, end) => {
  const { uploads, state, pick, press } = await render(fallback);
  await pick('a');
  uploads[0]!.fail();
  await press('Upload failed');
  expect(state()).toEqual(['old', false, 'blob:a']);
  await press('Remove');
  await expect.poll(state).toEqual(end);
});

test('a failed upload can be tried again', async () => {
  const { uploads, state, pick, press } = await render();
  await pick('a');
  uploads[0]!.fail();
  await press('Upload failed');
  await press('Try again');
  // The second upload starts only after the dialog's answer has been handled. Until then
  // `uploads[1]` is undefined and the call throws, so it is repeated.
  await vi.waitFor(() => uploads[1]!.finish());
  await expect.poll(state).toEqual(['a', true, 'blob:a']);
});
