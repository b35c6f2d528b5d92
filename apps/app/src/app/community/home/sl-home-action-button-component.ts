import { CdkMenu, CdkMenuItem, CdkMenuTrigger } from '@angular/cdk/menu';
import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Permission } from '#domain/role';
import { ModuleToggleKey } from '#domain/sorla';
import { SlIconComponent } from '#ui/icon';
import { OverlayOutlet } from '#ui/outlet';
import { ContentBuilderService, CurrentGroupContextService } from '#app/community/content';
import { PermissionsService, SorlaFacade } from '#app/session';
import { HomeConstants } from './home-constants.ts';

const ALERT_ENTRY = {
  label: HomeConstants.ALERT,
  icon: 'sl-alert-o',
  route: ['/', { outlets: { [OverlayOutlet.OVERLAY]: ['broadcast'] } }],
};

const PHOTO_ENTRY = {
  label: HomeConstants.PHOTO_GALLERY,
  icon: 'sl-photo-gallery-o',
  route: ['/', { outlets: { [OverlayOutlet.OVERLAY]: ['gallery', 'add'] } }],
};

/** "Add post": a menu of what the user may add to the Sorla's feed. On phones it floats. */
@Component({
  selector: 'sl-home-action-button',
  imports: [CdkMenu, CdkMenuItem, CdkMenuTrigger, SlIconComponent],
  template: `
    <button type="button" class="add" [attr.aria-label]="label" [cdkMenuTriggerFor]="menu">
      <sl-icon iconName="sl-add" />
      <span>{{ label }}<sl-icon iconName="down-toggle" /></span>
    </button>
    <ng-template #menu>
      <div cdkMenu>
        @for (entry of entries(); track entry.label) {
          <button
            type="button"
            cdkMenuItem
            [class.alert]="entry === alertEntry"
            (cdkMenuItemTriggered)="open(entry.route)"
          >
            <sl-icon [iconName]="entry.icon" />{{ entry.label }}
          </button>
        }
      </div>
    </ng-template>
  `,
  styleUrl: './sl-home-action-button-component.css',
  host: { '[hidden]': '!entries().length' },
})
export class SlHomeActionButtonComponent {
  private readonly builder = inject(ContentBuilderService);
  private readonly groupContext = inject(CurrentGroupContextService);
  private readonly permissions = inject(PermissionsService);
  private readonly router = inject(Router);
  private readonly sorla = inject(SorlaFacade);

  protected readonly label = HomeConstants.ADD;
  protected readonly alertEntry = ALERT_ENTRY;
  protected readonly entries = computed(() => {
    const isOffered =
      this.sorla.getModuleEnabled(ModuleToggleKey.COMMUNITY_ENABLED) &&
      this.groupContext.canPostContent() &&
      !this.groupContext.currentGroup();
    if (!isOffered) return [];
    const mayAddPhoto =
      this.sorla.getModuleEnabled(ModuleToggleKey.PHOTO_GALLERY_ENABLED) &&
      this.permissions.hasPermission(Permission.GALLERY_ADD_PHOTO);
    const mayAlert = this.permissions.hasPermission(Permission.APP_BROADCAST_SEND);
    return [
      ...this.builder.addMenuEntries(),
      ...(mayAddPhoto ? [PHOTO_ENTRY] : []),
      ...(mayAlert ? [ALERT_ENTRY] : []),
    ];
  });

  protected open(route: readonly unknown[]): void {
    void this.router.navigate(route, { queryParamsHandling: 'preserve' });
  }
}
