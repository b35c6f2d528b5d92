/** The key under which `FileUploadManager` passes picked files to the upload overlay. */
export const pendingFilesKey = (groupHash: string | undefined): string =>
  groupHash ? `groupFiles_${groupHash}` : 'sorlaFiles';
