/** Under this key `FileUploadManager` keeps picked files on their way to the upload overlay. */
export const pendingFilesKey = (groupHash: string | undefined): string =>
  groupHash ? `groupFiles_${groupHash}` : 'sorlaFiles';
