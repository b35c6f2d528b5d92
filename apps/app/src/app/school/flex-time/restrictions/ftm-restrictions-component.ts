import { Component, inject } from '@angular/core';
import { Subject } from 'rxjs';
import type { MembershipListRow } from '#app/shared/membership-list';
import {
  MembershipListTableComponent,
  NoPartyGroupEditComponent,
  type NoPartyGroupEditData,
} from '#app/shared/membership-list/components';
import { MembershipListFlag, MembershipListType } from '#domain/membership-list';
import { SystemAlertSnackBarService } from '#ui/alert';
import { SlBtnComponent } from '#ui/button';
import { SlEmptyStateComponent } from '#ui/empty-state';
import { ModalOverlayActionType, ModalOverlayService } from '#ui/overlay';
import { SlTooltipComponent } from '#ui/text';
import { FtmRestrictionsMessages as Messages } from './ftm-restrictions-messages.ts';

const OUTCOMES: Partial<Record<ModalOverlayActionType, string>> = {
  [ModalOverlayActionType.CREATE]: Messages.CREATED,
  [ModalOverlayActionType.SUBMIT]: Messages.UPDATED,
  [ModalOverlayActionType.DELETE]: Messages.DELETED,
};

/** Who may not share an activity, and who may not register at all. */
@Component({
  selector: 'sl-ftm-restrictions',
  imports: [
    MembershipListTableComponent,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlTooltipComponent,
  ],
  template: `
    <div class="page-actions">
      <sl-btn responsive icon="sl-add" (pressed)="openRestrictionsEditModal()">{{
        messages.CREATE_PARTY_GROUP
      }}</sl-btn>
    </div>
    <div class="columns">
      <section>
        <h2 class="header-xs">
          {{ messages.NO_PARTY_GROUP_HEADER }}
          <sl-tooltip [label]="messages.NO_PARTY_GROUP_TOOLTIP" />
        </h2>
        <sl-membership-list-table
          canChangeName
          canChangeStatus
          [descriptions]="false"
          [types]="noPartyTypes"
          [flag]="flag"
          [refreshList]="groupsChanged"
          [editListFn]="openRestrictionsEditModal"
        >
          <ng-template #emptyStateTemplate>
            <sl-empty-state
              [title]="messages.NO_PARTY_GROUP_EMPTY_STATE_TITLE"
              [subtitle]="messages.NO_PARTY_GROUP_EMPTY_STATE_SUBTITLE"
              [actionButtonLabel]="messages.NO_PARTY_GROUP_EMPTY_STATE_BUTTON"
              (handleAction)="openRestrictionsEditModal()"
            />
          </ng-template>
        </sl-membership-list-table>
      </section>
      <section>
        <h2 class="header-xs">{{ messages.REGISTRATION_LIST_HEADER }}</h2>
        <sl-membership-list-table hideHeader autoCreate [types]="noRegistrationTypes" />
      </section>
    </div>
  `,
  styleUrl: '../ftm-page.css',
  styles: `
    h2 {
      display: flex;
      align-items: center;
      gap: 0.375rem;
      min-height: 2.5rem;
    }
  `,
})
export class FtmRestrictionsComponent {
  private readonly overlays = inject(ModalOverlayService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  protected readonly messages = Messages;
  protected readonly flag = MembershipListFlag.FLEX_TIME_ENABLED;
  protected readonly noPartyTypes = [MembershipListType.NO_PARTY];
  protected readonly noRegistrationTypes = [MembershipListType.FLEX_NO_REGISTRATION];
  protected readonly groupsChanged = new Subject<void>();

  /** Without a group the editor creates one. */
  protected readonly openRestrictionsEditModal = (list?: MembershipListRow): void => {
    const data: NoPartyGroupEditData = { list, defaultFlag: this.flag };
    this.overlays.open(NoPartyGroupEditComponent, { data }).afterClosed.subscribe(({ type }) => {
      const outcome = OUTCOMES[type];
      if (!outcome) return;
      this.snackBar.success(outcome);
      this.groupsChanged.next();
    });
  };
}
