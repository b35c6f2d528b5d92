import { Component, inject } from '@angular/core';
import { Subject } from 'rxjs';
import type { MembershipListRow } from '#app/shared/membership-list/membership-list-row.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { PmTeamsEditComponent } from './pm-teams-edit-component.ts';
import { PmTeamsMessages } from './pm-teams-messages.ts';

/** The school's teams, which are membership lists. */
@Component({
  selector: 'sl-pm-teams',
  imports: [MembershipListTableComponent, SlBtnComponent],
  template: `
    <div class="page-actions">
      <sl-btn icon="sl-add" (pressed)="openModal({})">{{ messages.BUTTON_LABEL_NEW_TEAM }}</sl-btn>
    </div>
    <sl-membership-list-table
      canChangeName
      canChangeImage
      canChangeStatus
      canChangeColor
      placeholderIcon="leaderboard"
      [descriptions]="false"
      [types]="types"
      [editListFn]="openModal"
      [refreshList]="refreshLists"
    />
  `,
  styleUrl: '../pm-page.css',
})
export class PmTeamsComponent {
  private readonly overlays = inject(ModalOverlayService);

  protected readonly messages = PmTeamsMessages;
  protected readonly types = [MembershipListType.SCHOOL_TEAM];
  protected readonly refreshLists = new Subject<void>();

  protected readonly openModal = ({ id }: MembershipListRow): void => {
    this.overlays
      // The editor must stay open when choosing members opens the people selector, which is a
      // navigation.
      .open(PmTeamsEditComponent, { data: { id }, disposeOnNavigation: false })
      // Changes of the members are saved at once, so reload the table however the editor was
      // closed.
      .afterClosed.subscribe({ complete: () => this.refreshLists.next() });
  };
}
