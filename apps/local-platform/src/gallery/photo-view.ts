import { displayNameOf, personFields } from '../people/person-view.ts';
import { contentStore, placementsOf } from '../content/content-store.ts';
import { findLive } from '../content/may-see.ts';
import { plainText } from '../content/plain-text.ts';
import { groups } from '../groups/groups.ts';
import type { SchoolActor } from '../roles/actor-of.ts';
import type { EventData } from '../events/event-data.ts';
import type { Photo } from './photos.ts';

/**
 * Returns the tags with their names. Tags of deleted people and groups are left out, and those of
 * events that the viewer can't open.
 */
export function tagsOf(viewer: SchoolActor, { people, groups: groupHashes, contents }: Photo) {
  const { school } = viewer;
  return [
    ...groupHashes.flatMap(groupHash => {
      const group = groups(school).get(groupHash);
      if (!group) return [];
      return { tag: { case: 'groupTag' as const, value: { groupHash, groupName: group.name } } };
    }),
    ...people.flatMap(personHash => {
      const person = school.people.get(personHash);
      if (!person) return [];
      const { displayName, profileImageUrl, role: roleType } = personFields(person);
      const value = { personHash, displayName, profileImageUrl, roleType };
      return { tag: { case: 'personTag' as const, value } };
    }),
    ...contents.flatMap(contentHash => {
      const event = contentStore(school).contents.get(contentHash);
      const place =
        event && placementsOf(school, event).find(one => findLive(viewer, one.contextHash));
      if (!place) return [];
      const value = {
        contentHash,
        contentContextHash: place.contextHash,
        contentTagTitle: plainText((event.data as EventData).info.title),
      };
      return { tag: { case: 'contentTag' as const, value } };
    }),
  ];
}

export function photoView(viewer: SchoolActor, photo: Photo) {
  const author = viewer.school.people.get(photo.authorHash);
  return {
    galleryPhotoUuid: photo.uuid,
    imageInfo: photo.image,
    description: photo.description,
    authorDisplayName: author ? displayNameOf(author) : '',
    authorPersonHash: photo.authorHash,
    timestamp: BigInt(photo.addedAt.getTime()),
    tag: tagsOf(viewer, photo),
  };
}
