import { Service, inject, signal } from '@angular/core';
import { isFresh } from '#domain/date/is-fresh.ts';
import {
  StudentIdImagePath,
  StudentIdPresetSize,
  TempImageDirectory,
} from '#domain/student-id/student-id-image-path.ts';
import { encodePath } from '#domain/url/encode-path.ts';
import { FileStorage } from '#platform/file-storage/file-storage.ts';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { retryWithBackoff } from '#platform/load/retry-with-backoff.ts';

const { RAW, AVATAR, THUMB } = StudentIdPresetSize;
const { getFilePath } = StudentIdImagePath;

/** The backend makes the other sizes of a new photo within seconds, and until then has the old ones. */
const SIZES_MADE_WITHIN = 60_000;

/** A new photo has the name, and so the URL, of the previous one. Skip the browser's cache. */
const fetchAnew = (url: string) => fetch(url, { cache: 'reload' });

/**
 * Stores and loads the ID photos of the current Sorla. If a size is missing or outdated, the uploaded
 * photo is used.
 */
@Service()
export class StudentIdImageService {
  private readonly country = inject(AppCountryService);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly storage = inject(FileStorage);

  private readonly cache = inject(CacheService);
  private readonly thumbnails = this.cache.create(CacheKey.ID_PHOTO_THUMBNAIL, (fileName: string) =>
    this.getFilePathToStudentIdImage(fileName, THUMB),
  );
  private readonly uploadTimes = signal<Readonly<Record<string, number>>>({});
  private readonly renewedAt = signal(0);

  /** Changes when the photo is replaced, whose file name stays the same. */
  revisionOf(fileName: string): number | undefined {
    return Math.max(this.uploadTimes()[fileName] ?? 0, this.renewedAt()) || undefined;
  }

  /** Loads all photos anew. Call it when many may have been replaced elsewhere. */
  renewAll(): void {
    this.cache.clearCacheByNamespace(CacheKey.ID_PHOTO_THUMBNAIL);
    this.renewedAt.set(Date.now());
  }

  /**
   * The URL of the small photo. It is cached, since sorted or scrolled lists request it again and
   * again.
   */
  getThumbnailUrl(fileName: string): Promise<string> {
    return this.thumbnails.get(fileName);
  }

  getSorlaHash(): string {
    const sorla = this.sorlaFacade.sorlaInfo();
    if (!sorla) throw new Error('No Sorla is open');
    return sorla.hash;
  }

  /**
   * Uploads a photo that the backend will match to a person. `extra` groups the files of one
   * upload.
   */
  async uploadFile(file: File, extra?: string): Promise<{ name: string }> {
    const path = getFilePath(file.name, TempImageDirectory, this.getSorlaHash(), extra);
    await this.storage.upload(this.country.idBucket(), path, file);
    return { name: file.name };
  }

  /**
   * Uploads a photo and returns the file name to store in the person's record. `source` is a file's
   * name or URL.
   */
  async uploadBase64(
    dataUrl: string,
    source: string,
    personHash: string,
  ): Promise<{ name: string }> {
    const image = readDataUrl(dataUrl);
    const name = `${personHash}.${extensionOf(source) ?? image.type.replace('image/', '')}`;
    const path = getFilePath(name, RAW, this.getSorlaHash());
    await this.storage.upload(this.country.idBucket(), path, image, { personHash });
    this.thumbnails.clear(name);
    this.uploadTimes.update(times => ({ ...times, [name]: Date.now() }));
    return { name };
  }

  /** The URL of the photo. */
  async getFilePathToStudentIdImage(
    fileName: string,
    size: StudentIdPresetSize = RAW,
  ): Promise<string> {
    if (size !== RAW && this.isNew(fileName)) return this.getFilePathToStudentIdImage(fileName);
    const path = getFilePath(fileName, size, this.getSorlaHash());
    if (size === AVATAR) {
      const url = new URL(this.country.assetUrlPrefix()).href + encodePath(path);
      return (await fetchAnew(url)).ok ? url : this.getFilePathToStudentIdImage(fileName);
    }
    try {
      const url = await this.storage.getDownloadUrl(this.country.idBucket(), path);
      const revision = this.revisionOf(fileName);
      // Without this, the browser would go on showing the old photo for the URL.
      return revision ? `${url}${url.includes('?') ? '&' : '?'}revision=${revision}` : url;
    } catch (error) {
      if (size === RAW) throw error;
      return this.getFilePathToStudentIdImage(fileName);
    }
  }

  /** Retries for a moment, since a photo's sizes are still being made right after its upload. */
  async getStudentIdImageAsBlob(
    fileName: string,
    size: StudentIdPresetSize = RAW,
  ): Promise<Blob | null> {
    if (!fileName) return null;
    if (size !== RAW && this.isNew(fileName)) return this.getStudentIdImageAsBlob(fileName);
    const path = getFilePath(fileName, size, this.getSorlaHash());
    try {
      return await retryWithBackoff(() => this.download(path), 3, 200);
    } catch (error) {
      if (size === RAW) throw error;
      return this.getStudentIdImageAsBlob(fileName);
    }
  }

  private isNew(fileName: string): boolean {
    return isFresh(this.uploadTimes()[fileName] ?? -Infinity, SIZES_MADE_WITHIN);
  }

  private async download(path: string): Promise<Blob> {
    const response = await fetchAnew(
      await this.storage.getDownloadUrl(this.country.idBucket(), path),
    );
    if (!response.ok) throw new Error('Failed to fetch image');
    return response.blob();
  }
}

/** Ignores the query of a URL. */
function extensionOf(source: string): string | undefined {
  const name = /^https?:/.test(source) ? new URL(source).pathname : source;
  return /\.([a-z\d]+)$/i.exec(name)?.[1];
}

/**
 * Decodes the data by hand, because the content security policy doesn't allow fetching a data URL.
 */
function readDataUrl(dataUrl: string): Blob {
  const [, type, data] = /^data:(image\/\w+);base64,(.+)$/.exec(dataUrl) ?? [];
  if (!type || !data) throw new Error('This is no image');
  return new Blob([Uint8Array.from(atob(data), byte => byte.charCodeAt(0))], { type });
}
