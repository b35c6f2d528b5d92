/*
 * Shows a sheet with the allowed camera actions, runs the chosen one and returns its result as
 * files in memory. The pressed button is mapped to an action, the action to a plugin that yields
 * URLs, and `readPickedFiles` turns those URLs into files. Cancelling the sheet resolves normally,
 * while an error from a plugin rejects, which callers can sort out with `isCameraDismissal`.
 */
import { phoneShell } from '../device/phone-shell.ts';
import { callShell } from './call-shell.ts';
import { requestCameraPermission } from './camera-permission.ts';
import { readPickedFiles } from './read-picked-files.ts';

/**
 * The order of the keys is the order of the buttons, whatever the order in the caller's options.
 */
const CameraActionMessages = {
  takePhoto: 'Take Photo',
  takeVideo: 'Take Video',
  fromLibrary: 'Photo Library',
} as const;
type CameraAction = keyof typeof CameraActionMessages;

interface CameraActionSheetOptions extends Partial<Readonly<Record<CameraAction, boolean>>> {
  /** Resolves "Photo Library" without files, so that the caller can open its own picker. */
  readonly ignoreFromLibrarySelection?: boolean;
}

interface CameraActionSheetResult {
  readonly action: CameraAction | 'cancelled';
  readonly files: readonly File[];
}

const CANCEL_LABEL = 'Cancel';
const CANCELLED: CameraActionSheetResult = { action: 'cancelled', files: [] };
/** The error code with which video capture reports that the user recorded nothing. */
const CAPTURE_NO_MEDIA_FILES = 3;

/**
 * Covers only what the sheet and pictures need. Video capture is checked when it is chosen.
 */
function missingPlugins(): string[] {
  const plugins = {
    camera: phoneShell.navigator?.camera,
    actionsheet: phoneShell.plugins?.actionsheet,
  };
  return Object.entries(plugins).flatMap(([name, plugin]) => (plugin ? [] : name));
}

export const hasCameraActionSheet = (): boolean => !missingPlugins().length;

/** The plugins report leaving the camera without a picture as an error. */
export function isCameraDismissal(error: unknown): boolean {
  // A plain string is judged by its text and other errors by their code. The optional access makes
  // null and undefined count as no dismissal.
  if (typeof error === 'string') return /cancel|no image selected/i.test(error);
  return (error as { code?: unknown } | undefined)?.code === CAPTURE_NO_MEDIA_FILES;
}

/** Lets the user take a photo or a video, or choose a photo, through the phone's action sheet. */
export async function openCameraActionSheet(
  options: CameraActionSheetOptions,
): Promise<CameraActionSheetResult> {
  if (!hasCameraActionSheet()) {
    console.error(`The camera needs these missing plugins: ${missingPlugins().join(', ')}`);
    return CANCELLED;
  }
  // Left-out and false options get no button, so positions shift: with only `takePhoto` and
  // `fromLibrary`, the library is button 2 and cancel is button 3.
  const actions = (Object.keys(CameraActionMessages) as CameraAction[]).filter(key => options[key]);
  const buttonLabels = actions.map(action => CameraActionMessages[action]);
  const button = await callShell<number>(onChoice =>
    phoneShell.plugins!.actionsheet!.show(
      {
        title: '',
        subtitle: '',
        addCancelButtonWithLabel: CANCEL_LABEL,
        androidEnableCancelButton: true,
        buttonLabels,
      },
      onChoice,
    ),
  );
  // Cancel follows the last action. With no action enabled, it is button 1.
  if (button === actions.length + 1) return CANCELLED;

  // Buttons count from 1 and the array from 0. Button 0 reads index -1, which gives undefined and
  // leads to the error below.
  const action = actions[button - 1];
  if (!action) throw new Error(`Unhandled camera action index: ${button}`);
  // Must come before the plugins are called, or the phone's library would open as well as the
  // caller's picker.
  if (action === 'fromLibrary' && options.ignoreFromLibrarySelection) return { action, files: [] };
  const urls =
    action === 'takeVideo'
      ? await captureVideo()
      : [await getPicture(action === 'takePhoto' ? 'CAMERA' : 'PHOTOLIBRARY')];
  return { action, files: await readPickedFiles(urls) };
}

function getPicture(source: 'CAMERA' | 'PHOTOLIBRARY'): Promise<string> {
  const camera = phoneShell.navigator!.camera!;
  return callShell((onUrl, onError) =>
    camera.getPicture(onUrl, onError, {
      sourceType: camera.PictureSourceType[source],
      encodingType: camera.EncodingType.JPEG,
      destinationType: camera.DestinationType.FILE_URI,
      mediaType: camera.MediaType.PICTURE,
      correctOrientation: true,
    }),
  );
}

async function captureVideo(): Promise<string[]> {
  // If the request rejects, the capture plugin is never called.
  await requestCameraPermission();
  const capture = phoneShell.navigator?.device?.capture;
  if (!capture) throw new Error('Video capture is not available');
  // The limit asks for one recording, but the answer is a list, so all its paths are passed on.
  const media = await callShell<readonly { fullPath: string }[]>((onMedia, onError) =>
    capture.captureVideo(onMedia, onError, { limit: 1 }),
  );
  return media.map(({ fullPath }) => fullPath);
}
