import type { HostedProject } from '../identity/index.ts';
import type { FileStorage } from './file-storage.ts';

/** Loads the vendor's code with the first download. */
export class HostedFileStorage implements FileStorage {
  private readonly project: HostedProject;

  constructor(project: HostedProject) {
    this.project = project;
  }

  async getDownloadUrl(bucket: string, path: string): Promise<string> {
    const [{ initializeApp }, { getDownloadURL, getStorage, ref }] = await Promise.all([
      import('firebase/app'),
      import('firebase/storage'),
    ]);
    return getDownloadURL(ref(getStorage(initializeApp(this.project), `gs://${bucket}`), path));
  }
}
