import { fileExtensionOf } from '#domain/file/file-extension-of.ts';
import type { FileDetails } from '#generated/group_manager';

export interface FileDownloadStatus {
  readonly fileKey: string;
  /** In percent. Undefined before a download, and after it was cancelled or has failed. */
  readonly progress?: number;
  readonly complete?: boolean;
  readonly error?: boolean;
  readonly canceled?: boolean;
}

export interface FileListEntry {
  readonly file: FileDetails;
  readonly status: FileDownloadStatus;
}

export type NamedFile = Pick<FileDetails, 'name' | 'fileExtension' | 'filePath'>;

export const FileListStatus = {
  /**
   * The key is the same wherever a file is shown. It ends with the name under which the file is
   * saved.
   */
  getStatusKey({ name, fileExtension, filePath }: NamedFile): string {
    const extension = fileExtension || fileExtensionOf(filePath);
    return `${filePath}/${name.replaceAll('/', '_')}${extension && `.${extension}`}`;
  },

  fromFilesResponse(response: { readonly file: readonly FileDetails[] }): FileListEntry[] {
    return response.file.map(file => ({
      file,
      status: { fileKey: FileListStatus.getStatusKey(file) },
    }));
  },

  isDownloading: ({ progress, complete }: FileDownloadStatus): boolean =>
    progress !== undefined && !complete,
};
