/*
 * Frames the two lists of groups with links to switch between them and renders the chosen one in
 * its router outlet. The button for a new group depends on a permission and opens the form in the
 * overlay outlet, so the list stays visible underneath.
 */
import { Component, computed, inject } from '@angular/core';
import { Router, RouterLink, RouterLinkActive, RouterOutlet } from '@angular/router';
import { GroupsRoute } from '#domain/group/groups-route.ts';
import { Permission } from '#domain/role/permission.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { GroupListMessages } from '../groups-messages.ts';

/** The frame of both lists of groups, with a switch between them and the button for a new group. */
@Component({
  selector: 'sl-groups-list-layout',
  imports: [RouterLink, RouterLinkActive, RouterOutlet, SlBtnComponent],
  template: `
    <div class="toolbar">
      <nav [attr.aria-label]="messages.LISTS">
        @for (list of lists; track list.path) {
          <a
            class="press-area"
            routerLinkActive="active"
            ariaCurrentWhenActive="page"
            [routerLink]="list.path"
            >{{ list.label }}</a
          >
        }
      </nav>
      @if (canCreate()) {
        <div class="page-actions">
          <sl-btn responsive icon="sl-add" (pressed)="create()">{{ messages.CREATE }}</sl-btn>
        </div>
      }
    </div>
    <div class="list"><router-outlet /></div>
  `,
  styleUrl: './groups-list-layout-component.css',
})
export class GroupsListLayoutComponent {
  private readonly permissions = inject(PermissionsService);
  private readonly router = inject(Router);

  protected readonly messages = GroupListMessages;
  /**
   * The paths are relative to the route of this frame, so they have to match its child routes. The
   * order here is the order of the links, and the path also serves as the tracking key, so it must
   * be unique.
   */
  protected readonly lists = [
    { path: GroupsRoute.MY_LIST, label: GroupListMessages.MY_GROUPS },
    { path: GroupsRoute.LIST, label: GroupListMessages.ALL_GROUPS },
  ];
  /**
   * The route of the form demands the same permission, so change both together. Otherwise the
   * button could lead to a form that the route refuses.
   */
  protected readonly canCreate = computed(() =>
    this.permissions.hasPermission(Permission.CONTENT_GROUP_CREATE),
  );

  protected create(): void {
    const form = [GroupsRoute.ROOT, GroupsRoute.OVERLAY_NEW];
    void this.router.navigate(['/', { outlets: { [OverlayOutlet.OVERLAY]: form } }]);
  }
}
