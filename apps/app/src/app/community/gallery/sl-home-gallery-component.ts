/*
 * Runs the gallery page: it resolves the route's place to a scope and derives the subtitle, the
 * right to add photos and the total from it. Until the scope is there, these stay empty or false.
 * The live list's source is held in `sections`, from which the viewer takes its sequence of
 * photos. The search and a photo to open travel through the URL's query parameters, and effects
 * carry their changes into the field and the viewer.
 */
import {
  Component,
  computed,
  effect,
  inject,
  input,
  resource,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import type { GallerySection } from '#generated/gallery';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlLightboxComponent } from '#ui/lightbox/sl-lightbox-component.ts';
import type { ListSource } from '#ui/list/list-source.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlModalService } from '#ui/modal/sl-modal-service.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { SlNavsearchComponent } from '#ui/search-field/sl-navsearch-component.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import { SlPageHeadingComponent } from '#app/community/content/components/sl-page-heading-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { SlGalleryFeedComponent } from './feed/sl-gallery-feed-component.ts';
import { GalleryMessages } from './gallery-messages.ts';
import { injectGalleryScope } from './inject-gallery-scope.ts';
import { GALLERY_EVENT_STREAM, GALLERY_FEED, GalleryService } from './gallery-service.ts';
import { createPhotoSequence } from './viewer/photo-sequence.ts';
import { SlGalleryLightboxComponent } from './viewer/sl-gallery-lightbox-component.ts';

/** The gallery of the Sorla, a group or an event. */
@Component({
  selector: 'sl-home-gallery',
  imports: [
    RouterLink,
    SlBtnComponent,
    SlGalleryFeedComponent,
    SlGalleryLightboxComponent,
    SlLightboxComponent,
    SlLoadStatusComponent,
    SlNavsearchComponent,
    SlPageHeadingComponent,
  ],
  templateUrl: './sl-home-gallery-component.html',
  styleUrl: './sl-home-gallery-component.css',
})
export default class SlHomeGalleryComponent {
  private readonly gallery = inject(GalleryService);
  private readonly groups = inject(GroupsFacade);
  private readonly modals = inject(SlModalService);
  private readonly permissions = inject(PermissionsService);
  private readonly reports = inject(ContentReportService);
  private readonly router = inject(Router);

  // Set by the route.
  readonly eventContextHash = input<string>();
  readonly groupHash = input<string>();
  readonly query = input<string>();
  /** The UUID of the photo that opens in the viewer. */
  readonly photo = input<string>();

  protected readonly messages = GalleryMessages;
  protected readonly scope = injectGalleryScope(() => ({
    eventContextHash: this.eventContextHash(),
    groupHash: this.groupHash(),
  }));
  /**
   * An event's title goes before a group's name. The text is empty while the scope has no value
   * and if no group is found for the hash.
   */
  protected readonly subtitle = computed(() => {
    if (!this.scope.hasValue()) return '';
    const { event, groupHash } = this.scope.value();
    if (event) return this.messages.FROM(event.contentTagTitle);
    const group = this.groups.getGroup(groupHash);
    return group ? this.messages.FROM(group.name) : '';
  });
  /** Some people may see the photos of a group but not add any. */
  protected readonly canAddPhotos = computed(() => {
    if (!this.scope.hasValue() || !this.permissions.hasPermission(Permission.GALLERY_ADD_PHOTO)) {
      return false;
    }
    const { groupHash } = this.scope.value();
    // Scopes of events have an empty group hash, so for them the general permission decides alone.
    // For a group, its own right is required as well.
    return !groupHash || this.groups.may('addPhotos', this.groups.getGroup(groupHash));
  });
  protected readonly total = resource({
    // Undefined parameters hold the request back until the scope is known. The query is part of
    // them, so a new search also fetches a new total.
    params: () =>
      this.scope.hasValue() ? { ...this.scope.value(), query: this.query() ?? '' } : undefined,
    loader: ({ params: { query: searchQuery, contentHash: eventContentHash, groupHash } }) =>
      this.gallery.client.getPhotoTotal({ searchQuery, eventContentHash, groupHash }),
  });
  /**
   * Undefined while there is no value, also after a failure, which keeps an unknown total distinct
   * from 0.
   */
  protected readonly photoTotal = computed(() =>
    this.total.hasValue() ? this.total.value().photoTotal : undefined,
  );

  protected readonly sections = signal<ListSource<GallerySection> | undefined>(undefined);
  /**
   * The UUID is wrapped in a new object for each opening. A plain string would equal the previous
   * one if the same photo is pressed again, and the signal wouldn't notify.
   */
  private readonly opened = signal<{ readonly uuid: string } | undefined>(undefined);
  protected readonly sequence = createPhotoSequence(this.sections, this.opened);
  private readonly lightbox = viewChild.required(SlLightboxComponent);

  /** The text as it was typed. The URL contains it without leading and trailing blanks. */
  protected readonly fieldText = signal('');
  /**
   * The last query sent to or received from the URL. It is a plain field, so the effect that reads
   * and writes it doesn't depend on it.
   */
  private searched = '';

  /**
   * Being computed, it notifies only if the first section's photos are a different object, not for
   * every change further down the list.
   */
  private readonly newest = computed(() => this.sections()?.entries()[0]?.item);

  constructor() {
    effect(() => {
      // Typing `garden ` sends `garden`, which equals `searched` when it returns, so the field
      // keeps its blank. A link without a query gives an empty string, which differs and clears
      // the field.
      const query = this.query() ?? '';
      // Only Back or a link changes the field. The user may have typed on since the last search.
      if (query !== this.searched) this.fieldText.set(query);
      this.searched = query;
    });
    // The live list reconnects by itself after a lost connection, so reload the total as well.
    effect(() => {
      // Only `newest` may start this effect. `untracked` keeps signals read during the reload from
      // becoming dependencies.
      if (this.newest()) untracked(() => this.total.reload());
    });
    // A photo deleted from an older section need not change the first one, so the restarts of the
    // lists trigger a reload too.
    refreshOn([GALLERY_EVENT_STREAM, GALLERY_FEED], this.total);
    // The gallery lists only published photos, also those that this device still knows as blocked.
    effect(() => {
      // Reading `opened` first means that nothing is forgotten before the viewer has been used. It
      // is never reset, so from then on each change of the current photo counts.
      const galleryPhotoUuid = this.opened() && this.sequence.current()?.photo.galleryPhotoUuid;
      if (galleryPhotoUuid) untracked(() => this.reports.forgetDeleted({ galleryPhotoUuid }));
    });
    // The UUID and the list may arrive in either order. Opening removes the parameter from the
    // URL, after which this effect runs without a UUID and does nothing.
    effect(() => {
      const uuid = this.photo();
      if (uuid && this.sections()) untracked(() => void this.openByAddress(uuid));
    });
  }

  protected openImage(uuid: string): void {
    // Set before the lightbox opens, so that the sequence already knows which photo to start with.
    this.opened.set({ uuid });
    this.lightbox().open();
  }

  protected search(query: string): void {
    // Must be set before navigating. Otherwise the returning query would look like a foreign
    // change and overwrite the typed text.
    this.searched = query.trim();
    // Null removes the parameter from the URL, while an empty string would remain as `query=`.
    void this.setParams({ query: this.searched || null });
  }

  protected openAddPhoto(): void {
    const { eventContextHash: event, groupHash: group } = {
      eventContextHash: this.eventContextHash(),
      groupHash: this.groupHash(),
    };
    // The event goes before the group, as in `injectGalleryScope`. An event hash `abc` opens
    // `gallery/add/event/abc`; without either hash it is `gallery/add`.
    const place = event ? ['event', event] : group ? ['group', group] : [];
    const outlets = { [OverlayOutlet.OVERLAY]: ['gallery', 'add', ...place] };
    void this.router.navigate(['/', { outlets }], { queryParamsHandling: 'preserve' });
  }

  private async openByAddress(uuid: string): Promise<void> {
    // The address can name a photo as soon as the page loads, so opening waits until the modal
    // container is ready.
    await this.modals.waitForModalContainerReady();
    this.openImage(uuid);
    // Removes the photo from the URL, so that a reload doesn't open the viewer again.
    await this.setParams({ photo: null });
  }

  /**
   * The empty command list stays on the current route. Merging keeps the other parameters, and
   * replacing the URL avoids a history entry for each search.
   */
  private setParams(queryParams: Record<string, string | null>): Promise<boolean> {
    return this.router.navigate([], {
      queryParams,
      queryParamsHandling: 'merge',
      replaceUrl: true,
    });
  }
}
