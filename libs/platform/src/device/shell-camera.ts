type OnError = (error: unknown) => void;

/** The plugins of the phone shell that take photos and videos and read the resulting files. */
export interface CameraPlugins {
  readonly navigator?: {
    readonly camera?: ShellCamera;
    readonly device?: { readonly capture?: ShellCapture };
  };
  readonly plugins?: { readonly actionsheet?: ShellActionSheet };
  readonly resolveLocalFileSystemURL?: (
    url: string,
    onEntry: (entry: ShellFileEntry) => void,
    onError: OnError,
  ) => void;
}

export interface ShellPermissions {
  readonly permissionStatus: Readonly<
    Record<'GRANTED' | 'DENIED_ALWAYS' | 'NOT_REQUESTED', string>
  >;
  getCameraAuthorizationStatus(onStatus: (status: string) => void, onError: OnError): void;
  /** Only on iOS. */
  readonly getRemoteNotificationsAuthorizationStatus?: (
    onStatus: (status: string) => void,
    onError: OnError,
  ) => void;
  requestCameraAuthorization(
    onStatus: (status: string) => void,
    onError: OnError,
    externalStorage?: boolean,
  ): void;
}

interface ShellCamera {
  readonly DestinationType: { readonly FILE_URI: number };
  readonly EncodingType: { readonly JPEG: number };
  readonly MediaType: { readonly PICTURE: number };
  readonly PictureSourceType: Readonly<Record<'CAMERA' | 'PHOTOLIBRARY', number>>;
  getPicture(
    onUrl: (url: string) => void,
    onError: OnError,
    options: Readonly<
      Record<'sourceType' | 'encodingType' | 'destinationType' | 'mediaType', number>
    > & { readonly correctOrientation: boolean },
  ): void;
}

interface ShellCapture {
  captureVideo(
    onMedia: (media: readonly { readonly fullPath: string }[]) => void,
    onError: OnError,
    options: { readonly limit: number },
  ): void;
}

interface ShellActionSheet {
  /** Reports the chosen button, counted from 1. The cancel button comes last. */
  show(
    options: {
      readonly title: string;
      readonly subtitle: string;
      readonly addCancelButtonWithLabel: string;
      readonly androidEnableCancelButton: boolean;
      readonly buttonLabels: readonly string[];
    },
    onChoice: (button: number) => void,
  ): void;
}

interface ShellFileEntry {
  readonly isFile: boolean;
  /** The shell's file object is only a handle: `FileReader` can read it, but it is not a blob. */
  file(onFile: (file: File) => void, onError: OnError): void;
}
