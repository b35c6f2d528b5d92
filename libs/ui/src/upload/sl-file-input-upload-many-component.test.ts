/*
 * Tests the field for several pictures through a host form, with uploads that a test answers by
 * file name. `render` returns helpers that pick files, press buttons and read the form's value and
 * the selected preview. After an upload is answered, `settle` must run before the state is read,
 * because the answer passes through promises first.
 */
import { Component, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { FormField, form } from '@angular/forms/signals';
import { provideRouter } from '@angular/router';
import { Subject, firstValueFrom } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { FileUploader } from '../source/file-uploader.ts';
import { SlFileInputUploadManyComponent } from './sl-file-input-upload-many-component.ts';

@Component({
  imports: [FormField, SlFileInputUploadManyComponent],
  template: `<sl-file-input-upload-many [formField]="fields.pictures" />`,
})
class HostComponent {
  readonly model = signal<{ pictures: readonly string[] | null }>({ pictures: ['a', 'b'] });
  readonly fields = form(this.model);
}

/** Waits until the uploads have been answered and the changes rendered. */
async function settle(fixture: ComponentFixture<unknown>) {
  // The timeout ends after the pending promise callbacks, so the component has received the
  // answers before the fixture is awaited.
  await new Promise(resolve => setTimeout(resolve));
  await fixture.whenStable();
}

async function render() {
  Object.assign(URL, {
    createObjectURL: ({ name }: File) => `blob:${name}`,
    revokeObjectURL: vi.fn(),
  });
  // A retry stores a new subject under the same name, so `uploads.get('c')` is the latest attempt.
  const uploads = new Map<string, Subject<string>>();
  const uploadFile: FileUploader['uploadFile'] = ({ name }) => {
    const upload = new Subject<string>();
    uploads.set(name, upload);
    return firstValueFrom(upload);
  };
  TestBed.configureTestingModule({
    providers: [provideRouter([]), { provide: FileUploader, useValue: { uploadFile } }],
  });
  const fixture = TestBed.createComponent(HostComponent);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const field = fixture.componentInstance.fields.pictures;
  return {
    fixture,
    uploads,
    state: () => ({ pictures: field().value(), valid: field().valid() }),
    selected: () => element.querySelector<HTMLImageElement>('.preview img')?.getAttribute('src'),
    pick: async (...names: string[]) => {
      const input = element.querySelector('input')!;
      Object.defineProperty(input, 'files', {
        configurable: true,
        value: names.map(name => new File([], name, { type: 'image/png' })),
      });
      input.dispatchEvent(new Event('change'));
      await fixture.whenStable();
    },
    press: async (name: string) => {
      // Takes the label first, then the visible text, then the alternative text of an image in the
      // button.
      const nameOf = (button: HTMLElement) =>
        button.ariaLabel ?? (button.textContent.trim() || button.querySelector('img')?.alt);
      const buttons = [...document.querySelectorAll<HTMLElement>('button')];
      // While a dialog is open, the page can contain two buttons with the same name. The last one
      // is the dialog's.
      buttons.findLast(button => nameOf(button) === name)!.click();
      await fixture.whenStable();
    },
  };
}

test('the value contains the uploaded pictures in their order, and the form waits for the others', async () => {
  const { fixture, uploads, state, selected, pick, press } = await render();
  expect(selected()).toBe('a');
  await pick('c', 'd');
  // The first of the new pictures is selected, here index 2.
  expect(selected()).toBe('blob:c');
  expect(state()).toEqual({ pictures: ['a', 'b'], valid: false });

  // `d` is finished before `c`, and `c` is moved from index 2 to 1 during its upload. The result
  // must still reach `c` at its new place, which gives a, c, b, d.
  uploads.get('d')!.next('d');
  await settle(fixture);
  await press('Move left');
  uploads.get('c')!.next('c');
  await settle(fixture);
  expect(state()).toEqual({ pictures: ['a', 'c', 'b', 'd'], valid: true });

  await press('Delete');
  await press('Delete'); // in the dialog
  // `c` was selected at index 1, so its left neighbour `a` is selected after the deletion.
  expect(state()).toEqual({ pictures: ['a', 'b', 'd'], valid: true });
  expect(selected()).toBe('a');

  // With null the list is empty and the selected index becomes -1. The next value must bring it
  // back to 0, which selects `e`.
  fixture.componentInstance.model.set({ pictures: null });
  await fixture.whenStable();
  expect(selected()).toBeUndefined();
  fixture.componentInstance.model.set({ pictures: ['e', 'f'] });
  await fixture.whenStable();
  expect(selected()).toBe('e');
});

test('a failed upload makes the form invalid until it succeeds or is removed', async () => {
  // Keeps the expected failures out of the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  const { fixture, uploads, state, pick, press } = await render();
  await pick('c', 'd');
  for (const upload of uploads.values()) upload.error(new Error('offline'));
  await settle(fixture);
  expect(state()).toEqual({ pictures: ['a', 'b'], valid: false });

  // `c` is still selected from the pick, so the retry applies to it and not to `d`.
  await press('Try again');
  uploads.get('c')!.next('c');
  await settle(fixture);
  // Selects `d`, the fourth picture. It was never uploaded, so removing it leaves the value as it
  // is and only clears the error.
  await press('Picture 4');
  await press('Remove');
  expect(state()).toEqual({ pictures: ['a', 'b', 'c'], valid: true });
});
