import type { StoredFile } from '../hosted/file-folder.ts';
import type { School } from '../school.ts';
import { drawPortrait } from './draw-portrait.ts';

const EXTENSION = '.svg';
/** His record contains the name of a photo that doesn't exist. */
const LOST_PHOTO = 'owen-park.svg';

export const seededPhotoFilename = (personHash: string) => personHash + EXTENSION;

/** Seeded ID photos aren't stored but drawn on request, until the person gets another one. */
export function seededPhoto({ people }: School, filename: string): StoredFile | undefined {
  const person = filename.endsWith(EXTENSION) && people.get(filename.slice(0, -EXTENSION.length));
  if (!person || person.photoFilename !== filename || filename === LOST_PHOTO) return undefined;
  return { type: 'image/svg+xml', bytes: new TextEncoder().encode(drawPortrait(person.hash)) };
}
