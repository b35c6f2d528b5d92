import type { Provider } from '@angular/core';
import { injectWhenNeeded } from '#platform/load/inject-when-needed.ts';
import { FileUploader } from '#ui/source/file-uploader.ts';

const load = () => import('./file-upload-manager.ts').then(m => m.FileUploadManager);

/** Stores what the upload fields of the UI library are given. It loads with the first of them. */
export const provideFileUploader = (): Provider => ({
  provide: FileUploader,
  useFactory: (): FileUploader => {
    const manager = injectWhenNeeded(load);
    return { uploadFile: async (...upload) => (await manager()).uploadFile(...upload) };
  },
});
