import { contentStore, placementsOf } from '../content/content-store.ts';
import { ownerGroupHashOf } from '../content/placement.ts';
import { groupDeleted } from '../groups/delete-group.ts';
import { deletePhoto, photosOf } from './photos.ts';

/** The photos of a private group, and of the events that were only there, are deleted with it. */
groupDeleted.on((school, { group, by }) => {
  if (!group.isPrivate) return;
  const wasOnlyThere = (contentHash: string) => {
    const event = contentStore(school).contents.get(contentHash);
    return (
      !!event && placementsOf(school, event).every(one => ownerGroupHashOf(one) === group.hash)
    );
  };
  for (const photo of photosOf(school).values()) {
    if (photo.groups.includes(group.hash) || photo.contents.some(wasOnlyThere)) {
      deletePhoto(school, photo, by);
    }
  }
});
