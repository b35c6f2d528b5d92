import { unzipSync } from 'fflate';
import { imageSize } from 'image-size';
import { MAX_BULK_PHOTO_BYTES } from '#domain/student-id/student-id-rights.ts';
import type { StoredFile } from '../hosted/file-folder.ts';

/** A file of a bulk upload, or the reason why it could not be read. */
export interface Upload {
  readonly name: string;
  readonly bytes?: StoredFile['bytes'];
  readonly fault?: string;
}

const TOO_LARGE = 'The photo is larger than 1 MB';
const TYPES = new Map([
  ['jpg', 'image/jpeg'],
  ['png', 'image/png'],
]);

const baseName = (path: string) => toUnicode(path.slice(path.lastIndexOf('/') + 1));

/** Many archives don't say that their names are UTF-8, so these were read byte by byte. */
function toUnicode(name: string): string {
  if (/[^\0-\xff]/.test(name)) return name;
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(Buffer.from(name, 'latin1'));
  } catch {
    return name;
  }
}

/**
 * Returns the files in a zip archive, without folders and hidden files. Other uploads are returned
 * as they are.
 */
export function unpack(upload: Upload): Upload[] {
  if (!upload.bytes || !/\.zip$/i.test(upload.name)) return [upload];
  const skipped: Upload[] = [];
  try {
    const entries = unzipSync(upload.bytes, {
      filter({ name: path, originalSize }) {
        const name = baseName(path);
        if (!name || name.startsWith('.')) return false;
        // Skipped before unpacking, because a small archive can contain gigabytes.
        if (originalSize > MAX_BULK_PHOTO_BYTES) skipped.push({ name, fault: TOO_LARGE });
        return originalSize <= MAX_BULK_PHOTO_BYTES;
      },
    });
    const files = Object.entries(entries).map(([path, bytes]) => ({
      name: baseName(path),
      bytes: new Uint8Array(bytes),
    }));
    return [...files, ...skipped];
  } catch {
    return [{ name: upload.name, fault: 'The zip file could not be opened' }];
  }
}

/** Returns the photo, or the reason why the file isn't one. The content counts, not the name. */
export function toPhoto({ bytes, fault = '' }: Upload) {
  if (!bytes) return fault;
  if (bytes.length > MAX_BULK_PHOTO_BYTES) return TOO_LARGE;
  const extension = imageTypeOf(bytes);
  const type = TYPES.get(extension);
  return type ? { extension, file: { type, bytes } } : 'The file is not a .jpg or .png image';
}

function imageTypeOf(bytes: Uint8Array): string {
  try {
    return imageSize(bytes).type ?? '';
  } catch {
    return '';
  }
}
