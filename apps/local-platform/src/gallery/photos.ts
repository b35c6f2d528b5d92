import type { ImageInfo } from '#generated/common';
import { contentStore } from '../content/content-store.ts';
import { caseOf, recordStep } from '../moderation/moderation-cases.ts';
import { type Person, type School, schoolData } from '../school.ts';

export interface Photo {
  readonly uuid: string;
  readonly image: ImageInfo;
  /** HTML. */
  readonly description: string;
  readonly authorHash: string;
  readonly addedAt: Date;
  /** The hashes of the people, groups and events that are tagged. */
  readonly people: readonly string[];
  readonly groups: readonly string[];
  readonly contents: readonly string[];
  state: 'live' | 'blocked' | 'deleted';
}

const store = schoolData(() => ({ byUuid: new Map<string, Photo>() }));

/** Returns the photos by ID, the newest first. */
export function photosOf(school: School): ReadonlyMap<string, Photo> {
  // Creates the content's seed data, which includes the photos.
  contentStore(school);
  return store(school).byUuid;
}

/** Adds the photo before all others, because the newest come first. */
export function addPhoto(school: School, photo: Photo): void {
  store(school).byUuid = new Map([[photo.uuid, photo], ...photosOf(school)]);
}

/** Deletes a photo and closes its reports. */
export function deletePhoto(school: School, photo: Photo, by: Pick<Person, 'hash'>): void {
  if (photo.state === 'deleted') return;
  photo.state = 'deleted';
  const target = { galleryPhotoUuid: photo.uuid };
  if (caseOf(school, target))
    recordStep(school, target, { status: 'DELETED', personHash: by.hash });
}

/** Replaces an event in the tags of its photos. */
export function retagPhotos(school: School, fromHash: string, toHash: string): void {
  const { byUuid } = store(school);
  for (const photo of byUuid.values()) {
    if (!photo.contents.includes(fromHash)) continue;
    const contents = photo.contents.map(hash => (hash === fromHash ? toHash : hash));
    byUuid.set(photo.uuid, { ...photo, contents });
  }
}
