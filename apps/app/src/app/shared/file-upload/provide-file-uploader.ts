import type { Provider } from '@angular/core';
import { injectWhenNeeded } from '#platform/load/inject-when-needed.ts';
import { FileUploader } from '#ui/source/file-uploader.ts';

const load = () => import('./file-upload-manager.ts').then(m => m.FileUploadManager);

/**
 * Uploads the files from the UI library's upload fields. Its code loads with the first of these
 * fields.
 */
export const provideFileUploader = (): Provider => ({
  provide: FileUploader,
  useFactory: (): FileUploader => {
    const manager = injectWhenNeeded(load);
    return { uploadFile: async (...upload) => (await manager()).uploadFile(...upload) };
  },
});
