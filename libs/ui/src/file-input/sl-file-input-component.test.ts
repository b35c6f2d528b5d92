/*
 * Tests the file input with the alert, modal and failure services replaced, so that error messages
 * and dialog headings land in one list of texts. A phone is simulated by global stubs for the
 * camera, the action sheet and the file system. These are removed after each test, so that later
 * tests start without a camera.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, test, vi } from 'vitest';
import { SystemAlertSnackBarService } from '../alert/system-alert-snack-bar-service.ts';
import { SystemAlertModalService } from '../alert-modal/system-alert-modal-service.ts';
import { FailureService } from '../failure/failure-service.ts';
import { SlFileInputComponent } from './sl-file-input-component.ts';

type Callback = (value: unknown) => void;

/**
 * The `confirm` stub returns the new length of `texts`, which is truthy, so the component takes
 * its question as confirmed and goes on to the picker.
 */
async function render(inputs: Record<string, unknown>) {
  const texts: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      {
        provide: SystemAlertSnackBarService,
        useValue: { error: (text: string) => texts.push(text) },
      },
      { provide: FailureService, useValue: { report: vi.fn() } },
      {
        provide: SystemAlertModalService,
        useValue: { confirm: ({ heading }: { heading: string }) => texts.push(heading) },
      },
    ],
  });
  const fixture = TestBed.createComponent(SlFileInputComponent);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const names = () => fixture.componentInstance.value().map(({ name }) => name);
  const { waitsForCamera } = fixture.componentInstance;
  return { element: fixture.nativeElement as HTMLElement, texts, names, waitsForCamera };
}

afterEach(() => vi.unstubAllGlobals());

test.each([
  [false, ['a.png']],
  [true, ['a.png', 'b.png']],
])('a drop takes only accepted files (multiple: %s)', async (multiple, taken) => {
  const { element, texts, names } = await render({ accept: '.png', multiple });
  const files = ['notes.txt', 'a.png', 'b.png'].map(name => new File([], name));
  // The drop handler reads only the files, so a plain event that carries them is enough.
  element.dispatchEvent(Object.assign(new Event('drop'), { dataTransfer: { files } }));
  expect(names()).toEqual(taken);
  expect(texts).toEqual([expect.stringContaining('notes.txt')]);
});

// Button 1 takes a photo and button 2 opens the library. With `isActive: false` the press no
// longer counts, so the dialog must ask for another one before the picker opens. For ".csv" the
// sheet is skipped and the click goes straight to the picker.
test.each([
  { accept: 'image/*', button: 1, camera: 'a.jpg', result: ['a.jpg'] },
  {
    accept: 'image/*',
    button: 1,
    camera: 'Out of memory',
    result: [expect.stringContaining('camera')],
  },
  { accept: 'image/*', button: 2, camera: '', result: ['system picker'] },
  {
    accept: 'image/*',
    button: 2,
    camera: '',
    isActive: false,
    result: ['Photo Library', 'system picker'],
  },
  { accept: '.csv', button: 1, camera: 'a.jpg', result: ['system picker'] },
])(
  'on a phone, $accept and button $button lead to $result',
  async ({ accept, button, camera, isActive = true, result }) => {
    const inputs = { accept, displayStyle: 'TEXT' };
    const { element, texts, names, waitsForCamera } = await render(inputs);
    const constants = {
      DestinationType: {},
      EncodingType: {},
      MediaType: {},
      PictureSourceType: {},
    };
    // A text that ends in ".jpg" is the URL of a photo. Any other text is passed on as the
    // camera's error.
    const getPicture = (onUrl: Callback, onError: Callback) =>
      (camera.endsWith('.jpg') ? onUrl : onError)(camera);
    vi.stubGlobal('navigator', {
      camera: { ...constants, getPicture },
      userActivation: { isActive },
    });
    vi.stubGlobal('plugins', {
      actionsheet: { show: (_: unknown, onChoice: Callback) => onChoice(button) },
    });
    // The file is named after its URL, which is why the table can expect "a.jpg".
    vi.stubGlobal('resolveLocalFileSystemURL', (url: string, onEntry: Callback) =>
      onEntry({ isFile: true, file: (onFile: Callback) => onFile(new File(['abc'], url)) }),
    );
    const pickers: string[] = [];
    // The component prevents the click when it offers the camera, so only a click that is left
    // alone counts as an opened picker.
    element.querySelector('input')!.addEventListener('click', ({ defaultPrevented }) => {
      if (!defaultPrevented) pickers.push('system picker');
    });

    element.querySelector('button')!.click();
    // Read before anything is awaited: the flag must rise in the same turn as the click.
    expect(waitsForCamera()).toBe(accept === 'image/*');
    await expect.poll(() => [...names(), ...texts, ...pickers]).toEqual(result);
    // The flag falls in a `finally` block, after the files or messages have arrived, so it needs
    // its own wait.
    await expect.poll(waitsForCamera).toBe(false);
  },
);
