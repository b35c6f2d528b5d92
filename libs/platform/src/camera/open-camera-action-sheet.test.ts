/*
 * Runs the action sheet and the permission reading against a fake shell made of stubbed globals.
 * The fake answers each plugin call at once, and its file names reveal which path the code took.
 * Stubs are removed after each test, so a test that doesn't call `fakeShell` runs without a shell.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { readCameraPermission } from './camera-permission.ts';
import { openCameraActionSheet } from './open-camera-action-sheet.ts';

type Callback = (value: unknown) => void;
const ALL = { takePhoto: true, takeVideo: true, fromLibrary: true };

/** A shell whose user presses that button. Returns the labels that the sheet showed. */
function fakeShell(button: number, permission = 'authorized'): string[] {
  const labels: string[] = [];
  // With "broken", both reading and requesting the permission end in the error callback.
  const answerPermission = (onStatus: Callback, onError: Callback) =>
    permission === 'broken' ? onError(new Error('broken')) : onStatus(permission);
  vi.stubGlobal('plugins', {
    actionsheet: {
      show({ buttonLabels }: { buttonLabels: string[] }, onChoice: Callback) {
        // The array is filled only when the sheet opens, so callers look at it after the action
        // has settled.
        labels.push(...buttonLabels);
        onChoice(button);
      },
    },
  });
  vi.stubGlobal('navigator', {
    camera: {
      DestinationType: {},
      EncodingType: {},
      MediaType: {},
      PictureSourceType: { CAMERA: 'camera.jpg', PHOTOLIBRARY: 'library.jpg' },
      // The source type doubles as the URL and later as the file name, so "camera.jpg" in a result
      // proves that the camera was the source.
      getPicture: (onUrl: Callback, _: Callback, options: { sourceType: string }) =>
        onUrl(options.sourceType),
    },
    device: {
      capture: {
        // The first entry resolves to a directory below, so the expected result holds only
        // "clip.mov".
        captureVideo: (onMedia: Callback) =>
          onMedia([{ fullPath: 'folder' }, { fullPath: 'clip.mov' }]),
      },
    },
  });
  vi.stubGlobal('cordova', {
    plugins: {
      diagnostic: {
        permissionStatus: {
          GRANTED: 'authorized',
          DENIED_ALWAYS: 'denied_always',
          NOT_REQUESTED: 'unasked',
        },
        getCameraAuthorizationStatus: answerPermission,
        requestCameraAuthorization: answerPermission,
      },
    },
  });
  vi.stubGlobal('resolveLocalFileSystemURL', (url: string, onEntry: Callback) =>
    onEntry({
      isFile: url !== 'folder',
      // The content is three bytes long, which is the size expected of each file.
      file: (onFile: Callback) => onFile(new File(['abc'], url)),
    }),
  );
  return labels;
}

afterEach(() => vi.unstubAllGlobals());

// Buttons count from 1 over the offered actions, with cancel directly after them: 4 when three are
// offered, but 2 when only the photo is.
it.each([
  [ALL, 1, 'takePhoto', ['camera.jpg']],
  [ALL, 2, 'takeVideo', ['clip.mov']],
  [ALL, 3, 'fromLibrary', ['library.jpg']],
  [ALL, 4, 'cancelled', []],
  [{ takePhoto: true }, 2, 'cancelled', []],
  [{ fromLibrary: true, ignoreFromLibrarySelection: true }, 1, 'fromLibrary', []],
])('with %j, button %i is %s and gives %j', async (options, button, action, names) => {
  fakeShell(button);
  expect(await openCameraActionSheet(options)).toMatchObject({
    action,
    files: names.map(name => ({ name, size: 3 })),
  });
});

// Buttons 0 and 5 lie outside the three actions and the cancel button. Button 2 is valid, but
// video asks for the permission first, and that request fails.
it.each([
  [0, 'Unhandled camera action index: 0'],
  [5, 'Unhandled camera action index: 5'],
  [2, 'broken'],
])('rejects after button %i with "%s"', async (button, message) => {
  const labels = fakeShell(button, 'broken');
  await expect(openCameraActionSheet(ALL)).rejects.toThrow(message);
  expect(labels).toEqual(['Take Photo', 'Take Video', 'Photo Library']);
});

it.each([
  ['authorized', 'GRANTED'],
  ['denied_always', 'DENIED'],
  ['unasked', 'NOT_DETERMINED'],
  ['restricted', 'UNKNOWN'],
])('reads the permission "%s" as %s', async (permission, status) => {
  // Silences the warning that the unknown status "restricted" causes.
  vi.spyOn(console, 'warn').mockReturnValue();
  fakeShell(1, permission);
  expect(await readCameraPermission()).toBe(status);
});

it('does nothing outside the shell', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  expect(await openCameraActionSheet(ALL)).toEqual({ action: 'cancelled', files: [] });
  expect(await readCameraPermission()).toBe('NO_SHELL');
});
