import { Permission } from '#domain/role/permission.ts';
import { contentStore, release } from '../content/content-store.ts';
import { isOutdated, maySee, rootOf } from '../content/may-see.ts';
import { type Placement } from '../content/placement.ts';
import { photoRights } from '../gallery/photo-rights.ts';
import { type Photo, photosOf } from '../gallery/photos.ts';
import type { SchoolActor } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import { isDormant } from '../stats/dormant-events.ts';
import type { ModerationTarget } from './moderation-cases.ts';

/** The content, comment or photo to which a report or a moderation case refers. */
export interface Subject {
  readonly placement?: Placement;
  readonly photo?: Photo;
  readonly state: Placement['state'];
  readonly authorHash: string;
  readonly maySee: (actor: SchoolActor) => boolean;
  /** Whether it can't be published any more. */
  readonly isOutdated: () => boolean;
  readonly release: () => void;
  /** Identifies the page that shows it. A comment is shown below its content. */
  readonly link: { readonly contentContextHash?: string; readonly galleryPhotoUuid?: string };
}

export function subjectOf(
  school: School,
  { contextHash = '', galleryPhotoUuid = '' }: Partial<ModerationTarget>,
): Subject | undefined {
  const placement = contentStore(school).placements.get(contextHash);
  if (placement) {
    return {
      placement,
      state: placement.state,
      authorHash: placement.content.authorHash,
      maySee: actor => maySee(actor, placement),
      isOutdated: () => isOutdated(school, placement),
      release: () => release(school, placement),
      link: { contentContextHash: rootOf(school, placement).contextHash },
    };
  }
  const photo = contextHash ? undefined : photosOf(school).get(galleryPhotoUuid);
  if (!photo) return undefined;
  return {
    photo,
    state: photo.state,
    authorHash: photo.authorHash,
    maySee: actor => photoRights(actor).maySee(photo),
    isOutdated: () => false,
    release: () => (photo.state = 'live'),
    link: { galleryPhotoUuid },
  };
}

/**
 * Returns the actor in the school to which the target belongs, because super administrators
 * moderate the whole region.
 */
export function actingOn(actor: SchoolActor, target: Partial<ModerationTarget>): SchoolActor {
  if (!actor.has(Permission.SUPERADMIN)) return actor;
  const schools = [actor.school, ...actor.school.region.schools.filter(one => !isDormant(one))];
  const school = schools.find(one => subjectOf(one, target));
  return school ? { ...actor, school } : actor;
}
