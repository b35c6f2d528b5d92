import { Component, ViewContainerRef, inject } from '@angular/core';
import { Router } from '@angular/router';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { FormRestrictionInputComponent } from '#ui/restriction/form-restriction-input-component.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import {
  ViewMembershipListMembersComponent,
  type ViewMembershipListMembersData,
} from '#app/shared/membership-list/view-membership-list-members-component.ts';

/** The membership lists of the local platform, as an administrator sees them. */
@Component({
  selector: 'sl-kit-membership-lists',
  imports: [FormRestrictionInputComponent, MembershipListTableComponent, SlBtnComponent],
  template: `
    <sl-membership-list-table
      canChangeName
      canChangeImage
      canChangePriority
      canChangeStatus
      canRemoveAll
      descriptions="false"
      [types]="['STICKER', 'NO_ACCESS']"
    />
    <sl-membership-list-table
      canChangeName
      canChangeColor
      canChangeImage
      canDelete
      placeholderIcon="leaderboard"
      [types]="['SCHOOL_TEAM']"
    />
    <sl-membership-list-table
      canChangeStatus
      showDeniedPasses
      flag="FLEX_TIME_ENABLED"
      [types]="['NO_PARTY']"
      (navigateToDeniedPasses)="view({ membershipListId: $event.id! })"
    />
    <sl-membership-list-table
      hideHeader
      [lists]="[{ type: 'CONTENT_MANAGER', contextHash: 'school-concert' }]"
      [excludedRoles]="['STUDENT', 'PARENT']"
    />
    <sl-form-restriction-input membershipListType="CHECKIN_RESTRICTION_LIST" />
    <div>
      <sl-btn variant="outlined" (pressed)="view({ members: ['mei-tanaka', 'kofi-mensah'] })">
        View some people
      </sl-btn>
      <sl-btn variant="text" (pressed)="viewByRoute()">View a list by its address</sl-btn>
    </div>
  `,
  styles: `
    :host {
      display: grid;
      gap: 1.5rem;
      max-width: 56rem;
      padding: 1rem;
    }
  `,
})
export default class KitMembershipListsComponent {
  private readonly overlays = inject(ModalOverlayService);
  private readonly router = inject(Router);
  private readonly viewContainer = inject(ViewContainerRef);

  protected view(data: ViewMembershipListMembersData): void {
    this.overlays.open(ViewMembershipListMembersComponent, { data }, this.viewContainer);
  }

  protected viewByRoute(): void {
    void this.router.navigate(['/', { outlets: { o: ['members', 2] } }]);
  }
}
