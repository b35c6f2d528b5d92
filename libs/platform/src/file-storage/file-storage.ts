import { Service, inject } from '@angular/core';
import { encodePath } from '#domain/url/encode-path.ts';
import { HOSTED_PROJECT } from '../identity/hosted-project.ts';
import { Identity } from '../identity/identity.ts';
import { HostedFileStorage } from './hosted-file-storage.ts';

export type FileMetadata = Readonly<Record<string, string>>;

/**
 * The hosted storage of files, each at a path in a bucket. The storage itself decides who may read
 * and write.
 */
@Service({ factory: createFileStorage })
export abstract class FileStorage {
  /** A URL from which the file can be loaded without signing in. Rejects if there is no file. */
  abstract getDownloadUrl(bucket: string, path: string): Promise<string>;
  /** Replaces a file that already exists at the path. */
  abstract upload(bucket: string, path: string, file: Blob, metadata?: FileMetadata): Promise<void>;
}

function createFileStorage(): FileStorage {
  const project = inject(HOSTED_PROJECT, { optional: true });
  return project ? new HostedFileStorage(project) : new LocalFileStorage(inject(Identity));
}

class LocalFileStorage implements FileStorage {
  private readonly identity: Identity;

  constructor(identity: Identity) {
    this.identity = identity;
  }

  async getDownloadUrl(_bucket: string, path: string): Promise<string> {
    return location.origin + (await this.call(encodePath(path), {}));
  }

  async upload(_bucket: string, path: string, body: Blob, metadata?: FileMetadata): Promise<void> {
    await this.call(`${encodePath(path)}?${new URLSearchParams(metadata)}`, {
      method: 'PUT',
      body,
    });
  }

  private async call(address: string, request: RequestInit): Promise<string> {
    const headers = { token: await this.identity.getIdToken() };
    const response = await fetch(`/local-platform/files/${address}`, { ...request, headers });
    if (!response.ok) throw new Error(`The storage answered ${response.status}`);
    return response.text();
  }
}
