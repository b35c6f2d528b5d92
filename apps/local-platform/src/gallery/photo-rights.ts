import { Permission } from '#domain/role/permission.ts';
import { contentStore, placementsOf } from '../content/content-store.ts';
import { hasGroupRight } from '../groups/group-access.ts';
import { deletedGroups, groups } from '../groups/groups.ts';
import type { SchoolActor } from '../roles/actor-of.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import type { Photo } from './photos.ts';

/**
 * Returns functions that check the actor's rights for photos. All lists, totals, single photos and
 * reports use them. Photos of a group, or of an event in a group, are visible to people who may see
 * the group's photos.
 */
export function photoRights(actor: SchoolActor) {
  const { school } = actor;
  const { featureToggle } = sorlaSettings(school);
  const known = new Map<string, boolean>();
  const remember = (hash: string, find: () => boolean) => {
    const answer = known.get(hash) ?? find();
    known.set(hash, answer);
    return answer;
  };
  const seesGroup = (hash: string) =>
    remember(hash, () => {
      // The photos of a deleted group stay. Those of a private one were deleted with it.
      const group = groups(school).get(hash) ?? deletedGroups(school).get(hash);
      return !!group && hasGroupRight(actor, group, 'seePhotos');
    });
  const seesEvent = (hash: string) =>
    remember(hash, () => {
      const content = contentStore(school).contents.get(hash);
      const places = content ? placementsOf(school, content) : [];
      return places.some(({ owner }) => owner.type !== 'group' || seesGroup(owner.hash));
    });
  const maySee = ({ state, groups, contents }: Photo) =>
    featureToggle.photoGalleryEnabled &&
    (state === 'live' || actor.has(Permission.CONTENT_REPORTS_MANAGE)) &&
    groups.every(seesGroup) &&
    contents.every(seesEvent);
  return { seesGroup, seesEvent, maySee };
}

export const mayDeletePhoto = (actor: SchoolActor, { authorHash }: Photo): boolean =>
  authorHash === actor.person.hash || actor.has(Permission.GALLERY_DELETE_OTHERS_PHOTO);
