/*
 * Turns the tags of a photo into texts for display and navigates to what a tag stands for. A name
 * comes from the tag itself or from names found earlier; otherwise a lookup starts and the text
 * stays empty. When the lookup ends, the changed `names` signal makes the views that called
 * `tagsOf` compute their tags again. Two plain functions then estimate how much room there is and
 * choose the tags that fit.
 */
import { Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import type { GalleryItem, Tag } from '#generated/gallery';
import { FailureService } from '#ui/failure/failure-service.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { MentionSearchService } from '#app/community/mentions/mention-search-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { sessionSignal } from '#app/session/session-key.ts';
import { navigateToGroupView } from '#app/shared/group-data/navigate-to-group-view.ts';
import { sizeOfPhoto } from '../feed/photo-ratio.ts';

export interface PhotoTag {
  readonly id: string;
  /** Empty until it has loaded. */
  readonly text: string;
  readonly tag: Tag['tag'];
}

/**
 * Used for a photo whose width or height is missing or zero, which would otherwise spoil the
 * division.
 */
const STAND_IN_RATIO = 4 / 3;
const PIXELS_PER_LETTER = 12;

/** Provides the texts of a photo's tags, and opens what they represent. */
@Service()
export class PhotoTagsService {
  private readonly failures = inject(FailureService);
  private readonly mentions = inject(MentionSearchService);
  private readonly permissions = inject(PermissionsService);
  private readonly router = inject(Router);

  private readonly names = sessionSignal<ReadonlyMap<string, string>>(() => new Map());
  /**
   * The ids with a lookup that is running or has ended without an error. The set is changed in
   * place, which notifies no reader, so `tagsOf` can add to it during rendering.
   */
  private readonly asked = sessionSignal(() => new Set<string>());

  /** Returns the tags with the texts that are already known. Missing names are looked up. */
  tagsOf({ tag: tags }: GalleryItem): PhotoTag[] {
    return tags.flatMap(({ tag }) => {
      if (!tag.case) return [];
      // The name in the tag takes precedence, and a lookup is needed just when both sources are
      // empty.
      const [id, name] = read(tag);
      const known = name || this.names().get(id);
      if (!known) this.lookUp(id);
      const sign = tag.case === 'contentTag' ? '' : '@';
      return { id, text: known ? `${sign}${known}` : '', tag };
    });
  }

  canOpen({ tag }: PhotoTag): boolean {
    return tag.case !== 'personTag' || this.permissions.hasPermission(Permission.VIEW_PROFILE);
  }

  async open({ id, tag }: PhotoTag): Promise<void> {
    if (tag.case === 'groupTag') await navigateToGroupView(this.router, id);
    if (tag.case === 'personTag') await this.navigate(['people', 'profile', id]);
    if (tag.case === 'contentTag') {
      await this.navigate(['home', 'gallery', 'event', tag.value.contentContextHash]);
    }
  }

  /**
   * The `null` empties the overlay outlet in the same navigation that sets the primary one.
   */
  private navigate(primary: string[]): Promise<boolean> {
    return this.router.navigate(['/', { outlets: { primary, [OverlayOutlet.OVERLAY]: null } }]);
  }

  /**
   * Asks at most once for an id at a time, although `tagsOf` runs again with each change. An id
   * for which nothing was found stays in the set and isn't asked for again, while a failed one is
   * removed, so that a later call of `tagsOf` retries it.
   */
  private lookUp(id: string): void {
    const asked = this.asked();
    if (asked.has(id)) return;
    asked.add(id);
    // Started asynchronously, because the view that calls this must not change while it is being
    // rendered.
    Promise.resolve()
      .then(() => this.mentions.getMentionable(id))
      .then(found => {
        // The map is copied, because a signal that gets the same object back doesn't notify its
        // readers.
        if (found) this.names.update(names => new Map(names).set(id, found.displayName));
      })
      .catch((error: unknown) => {
        asked.delete(id);
        this.failures.report(error);
      });
  }
}

function read(tag: Exclude<Tag['tag'], { case: undefined }>): [id: string, name: string] {
  switch (tag.case) {
    case 'personTag':
      return [tag.value.personHash, tag.value.displayName];
    case 'groupTag':
      return [tag.value.groupHash, tag.value.groupName];
    case 'contentTag':
      return [tag.value.contentHash, tag.value.contentTagTitle];
  }
}

/** Returns how many characters of tags fit below the photo. */
export function tagBudget(photo: GalleryItem, windowWidth: number): number {
  // A wider photo leaves room for more letters. In a window of 1200 pixels, 1200 / 12 = 100
  // letters are multiplied by the ratio: a photo of 600 by 800 gets 75, one of unknown size about
  // 133.
  const { width, height } = sizeOfPhoto(photo);
  return (windowWidth / PIXELS_PER_LETTER) * (width && height ? width / height : STAND_IN_RATIO);
}

/** Returns the tags that fit, and the number of the others. */
export function fitTags<T extends Pick<PhotoTag, 'text'>>(tags: readonly T[], budget: number) {
  let length = 0;
  // Finds the first tag with which the sum reaches the budget; it and the tags after it are left
  // out, even if a later one is short. A sum equal to the budget is already too much. If no tag
  // reaches it, the result is -1 and the whole list is kept.
  const end = tags.findIndex(({ text }) => (length += text.length) >= budget);
  // Tags whose text hasn't loaded take no room but are dropped here, so they count as hidden until
  // their name is known.
  const visible = tags.slice(0, end < 0 ? undefined : end).filter(({ text }) => text);
  return { visible, hidden: tags.length - visible.length };
}
