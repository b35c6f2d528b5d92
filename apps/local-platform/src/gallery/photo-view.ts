import { displayNameOf, personFields } from '../people/person-view.ts';
import { contentStore, placementsOf } from '../content/content-store.ts';
import { plainText } from '../content/plain-text.ts';
import { groups } from '../groups/groups.ts';
import type { School } from '../school.ts';
import type { EventData } from '../events/event-data.ts';
import type { Photo } from './photos.ts';

/** Returns the tags with their names. Tags of deleted people, groups and events are left out. */
export function tagsOf(school: School, { people, groups: groupHashes, contents }: Photo) {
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
      const place = event && placementsOf(school, event).find(({ state }) => state !== 'deleted');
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

export function photoView(school: School, photo: Photo) {
  const author = school.people.get(photo.authorHash);
  return {
    galleryPhotoUuid: photo.uuid,
    imageInfo: photo.image,
    description: photo.description,
    authorDisplayName: author ? displayNameOf(author) : '',
    authorPersonHash: photo.authorHash,
    timestamp: BigInt(photo.addedAt.getTime()),
    tag: tagsOf(school, photo),
  };
}
