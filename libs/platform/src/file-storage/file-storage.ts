import { Service, inject } from '@angular/core';
import { Identity } from '../identity/index.ts';

/** The hosted storage of files, each at a path in a bucket. */
@Service({ factory: () => new LocalFileStorage(inject(Identity)) })
export abstract class FileStorage {
  /** Where those who may can download the file. */
  abstract getDownloadUrl(bucket: string, path: string): Promise<string>;
}

class LocalFileStorage implements FileStorage {
  private readonly identity: Identity;

  constructor(identity: Identity) {
    this.identity = identity;
  }

  async getDownloadUrl(_bucket: string, path: string): Promise<string> {
    const token = encodeURIComponent(await this.identity.getIdToken());
    return `${location.origin}/local-platform/files/${path}?token=${token}`;
  }
}
