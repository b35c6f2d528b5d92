import type { StoredFile } from '../hosted/file-folder.ts';
import type { School } from '../school.ts';
import { drawPortrait } from './draw-portrait.ts';

const EXTENSION = '.svg';
/** His record names a photo whose file is gone. */
const LOST_PHOTO = 'owen-park.svg';

export const seededPhotoFilename = (personHash: string) => personHash + EXTENSION;

/** Seeded ID photos are not stored. They are drawn on request, for as long as a person has theirs. */
export function seededPhoto({ people }: School, filename: string): StoredFile | undefined {
  const person = filename.endsWith(EXTENSION) && people.get(filename.slice(0, -EXTENSION.length));
  if (!person || person.photoFilename !== filename || filename === LOST_PHOTO) return undefined;
  return { type: 'image/svg+xml', bytes: new TextEncoder().encode(drawPortrait(person.hash)) };
}
