/*
 * Works out which entries the add menu offers and hands them to the shared menu component. The
 * list is a computed value, so it follows the modules, the permissions and the current group as
 * these signals change. It first decides whether to offer anything, then puts the builder's
 * content entries in order with two fixed entries that open overlays.
 */
import { Component, computed, inject } from '@angular/core';
import { ContentTypeString } from '#domain/content/content-type-string.ts';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { ContentBuilderService } from '#app/community/content/content-builder-service.ts';
import { CurrentGroupContextService } from '#app/community/content/current-group-context-service.ts';
import { SlAddContentComponent } from '#app/community/content/components/sl-add-content-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { HomeConstants } from './home-constants.ts';

/**
 * The link sets just the overlay's named outlet, so the page underneath stays open.
 */
const ALERT_ENTRY = {
  label: HomeConstants.ALERT,
  icon: 'sl-alert-o',
  route: ['/', { outlets: { [OverlayOutlet.OVERLAY]: ['broadcast'] } }],
  isAlert: true,
};

const PHOTO_ENTRY = {
  label: HomeConstants.PHOTO_GALLERY,
  icon: 'sl-photo-gallery-o',
  route: ['/', { outlets: { [OverlayOutlet.OVERLAY]: ['gallery', 'add'] } }],
};

/**
 * The button "Add post", which opens a menu of the content that the user may add to the Sorla's
 * feed.
 */
@Component({
  selector: 'sl-home-action-button',
  imports: [SlAddContentComponent],
  template: `<sl-add-content [label]="label" [entries]="entries()" />`,
  styles: ':host { display: contents; }',
})
export class SlHomeActionButtonComponent {
  private readonly builder = inject(ContentBuilderService);
  private readonly groupContext = inject(CurrentGroupContextService);
  private readonly permissions = inject(PermissionsService);
  private readonly sorla = inject(SorlaFacade);

  protected readonly label = HomeConstants.ADD;
  protected readonly entries = computed(() => {
    // The entries are meant for the Sorla's feed, so an open group turns them off, even if the
    // user may post there.
    const isOffered =
      this.sorla.getModuleEnabled(ModuleToggleKey.COMMUNITY_ENABLED) &&
      this.groupContext.canPostContent() &&
      !this.groupContext.currentGroup();
    if (!isOffered) return [];
    // Adding a photo needs both the gallery module and the permission.
    const mayAddPhoto =
      this.sorla.getModuleEnabled(ModuleToggleKey.PHOTO_GALLERY_ENABLED) &&
      this.permissions.hasPermission(Permission.GALLERY_ADD_PHOTO);
    const mayAlert = this.permissions.hasPermission(Permission.APP_BROADCAST_SEND);
    const content = this.builder.addMenuEntries();
    const isGraphic = (entry: { typeString: string }) =>
      entry.typeString === ContentTypeString.FULL_GRAPHIC;
    // The two filters move full graphics behind the photo entry and otherwise keep the builder's
    // order. For example, a poll, a full graphic and another type become the poll, the other type,
    // the photo, the full graphic and the alert. Without the photo permission the rest keeps the
    // same order.
    return [
      ...content.filter(entry => !isGraphic(entry)),
      ...(mayAddPhoto ? [PHOTO_ENTRY] : []),
      ...content.filter(isGraphic),
      ...(mayAlert ? [ALERT_ENTRY] : []),
    ];
  });
}
