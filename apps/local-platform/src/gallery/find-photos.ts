import { format } from 'date-fns/format';
import { isSameDay } from 'date-fns/isSameDay';
import { isSameYear } from 'date-fns/isSameYear';
import { plain } from '#domain/name-search/plain.ts';
import { clock } from '../clock.ts';
import { plainText } from '../content/plain-text.ts';
import { groups } from '../groups/groups.ts';
import { displayNameOf } from '../people/person-view.ts';
import { type SchoolActor, requireRight } from '../roles/actor-of.ts';
import { photoRights } from './photo-rights.ts';
import { photoView, tagsOf } from './photo-view.ts';
import { type Photo, photosOf } from './photos.ts';

/**
 * Selects all photos of the school, or those of one event or group. Empty fields have no effect.
 */
export interface PhotoQuery {
  readonly query?: string;
  readonly contentHash?: string;
  readonly groupHash?: string;
}

const MOST_IN_SECTION = 24;

/**
 * Returns the photos that the actor may see, the newest first. Throws if they may not see the
 * group's gallery.
 */
export function findPhotos(
  actor: SchoolActor,
  { query = '', contentHash, groupHash }: PhotoQuery,
): Photo[] {
  const { maySee, seesGroup, seesEvent } = photoRights(actor);
  const isInGroup = !!groupHash && groups(actor.school).has(groupHash) && seesGroup(groupHash);
  requireRight((!groupHash || isInGroup) && (!contentHash || seesEvent(contentHash)));
  const words = plain(query).split(/\s+/).filter(Boolean);
  return [...photosOf(actor.school).values()].filter(
    photo =>
      photo.state === 'live' &&
      (!groupHash || photo.groups.includes(groupHash)) &&
      (!contentHash || photo.contents.includes(contentHash)) &&
      maySee(photo) &&
      matches(actor, photo, words),
  );
}

/** Whether each word appears in the description, or in the name of the author or of a tag. */
function matches(viewer: SchoolActor, photo: Photo, words: readonly string[]): boolean {
  if (!words.length) return true;
  const author = viewer.school.people.get(photo.authorHash);
  const text = [
    plainText(photo.description),
    author && displayNameOf(author),
    ...tagsOf(viewer, photo).map(({ tag: { value } }) =>
      'groupName' in value
        ? value.groupName
        : 'displayName' in value
          ? value.displayName
          : value.contentTagTitle,
    ),
  ];
  const searched = plain(text.join('\n'));
  return words.every(word => searched.includes(word));
}

/**
 * Returns a section for each day, or several for a day with many photos. Only the first one has a
 * title.
 */
export function toSections(viewer: SchoolActor, found: readonly Photo[]) {
  const now = clock.now();
  const sections: { id: string; title: string; item: ReturnType<typeof photoView>[] }[] = [];
  let day = new Date(NaN);
  for (const photo of found) {
    const isNewDay = !isSameDay(photo.addedAt, day);
    if (isNewDay || sections.at(-1)!.item.length === MOST_IN_SECTION) {
      day = photo.addedAt;
      const part = isNewDay ? 0 : Number(sections.at(-1)!.id.split(' ')[1]) + 1;
      const title = isNewDay ? titleOf(day, now) : '';
      sections.push({ id: `${format(day, 'yyyy-MM-dd')} ${part}`, title, item: [] });
    }
    sections.at(-1)!.item.push(photoView(viewer, photo));
  }
  return sections;
}

function titleOf(day: Date, now: Date): string {
  if (isSameDay(day, now)) return 'Today';
  return format(day, isSameYear(day, now) ? 'EEEE, MMMM d' : 'EEEE, MMMM d, yyyy');
}
