/*
 * Keeps files in Firebase Storage buckets. Both public methods import the SDK on demand and get
 * their target from refer(), which turns a bucket and a path into a storage reference.
 */
import type { HostedProject } from '../identity/create-identity.ts';
import type { FileMetadata, FileStorage } from './file-storage.ts';

/** Loads the vendor's code with the first file. */
export class HostedFileStorage implements FileStorage {
  private readonly project: HostedProject;

  constructor(project: HostedProject) {
    this.project = project;
  }

  async getDownloadUrl(bucket: string, path: string): Promise<string> {
    const { getDownloadURL } = await import('firebase/storage');
    return getDownloadURL(await this.refer(bucket, path));
  }

  async upload(bucket: string, path: string, file: Blob, metadata?: FileMetadata): Promise<void> {
    const { uploadBytes } = await import('firebase/storage');
    // Spreading undefined gives an empty object, so metadata may be left out.
    await uploadBytes(await this.refer(bucket, path), file, { customMetadata: { ...metadata } });
  }

  private async refer(bucket: string, path: string) {
    const [{ initializeApp }, { connectStorageEmulator, getStorage, ref }] = await Promise.all([
      import('firebase/app'),
      import('firebase/storage'),
    ]);
    // Calling this for each file is fine: initializeApp returns the existing app when the options
    // are equal, and getStorage keeps one instance per bucket.
    const storage = getStorage(initializeApp(this.project), `gs://${bucket}`);
    if (this.project.useEmulator) connectStorageEmulator(storage, 'localhost', 9199);
    return ref(storage, path);
  }
}
