/*
 * Shows two membership lists side by side: the groups whose members must be kept apart, and the
 * list of those who can't register. The groups are edited in a modal that opens from the page
 * button, the empty state or the table. The editor reports back to the table through its changed
 * and newId members, so the page itself keeps no list data. The second table is set up only
 * through its inputs.
 */
import { Component } from '@angular/core';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { injectNoPartyGroupEditor } from '#app/shared/membership-list/inject-no-party-group-editor.ts';
import { MembershipListFlag } from '#domain/membership-list/membership-list-flag.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlTooltipComponent } from '#ui/text/sl-tooltip-component.ts';
import { FtmRestrictionsMessages as Messages } from './ftm-restrictions-messages.ts';

/**
 * The groups of students who may not be in the same activity, and the students who may not register
 * at all.
 */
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
          [refreshList]="editor.changed"
          [newId]="editor.newId()"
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
  protected readonly messages = Messages;
  /**
   * The editor and the table of groups get the same flag. Using different ones would separate what
   * is edited from what is listed.
   */
  protected readonly flag = MembershipListFlag.FLEX_TIME_ENABLED;
  /**
   * The types are fields rather than literals in the template, so the table receives the same
   * array on each check.
   */
  protected readonly noPartyTypes = [MembershipListType.NO_PARTY];
  protected readonly noRegistrationTypes = [MembershipListType.FLEX_NO_REGISTRATION];
  /**
   * Uses the flag, so it has to be declared after it. The texts tell the user which of the three
   * changes was made.
   */
  protected readonly editor = injectNoPartyGroupEditor(this.flag, {
    create: Messages.CREATED,
    submit: Messages.UPDATED,
    delete: Messages.DELETED,
  });
  /**
   * Gives the template one function for the buttons and for editListFn. It is detached from the
   * editor, so open must not rely on being called as a method of it. The field has to follow
   * editor, because initializers run in order.
   */
  protected readonly openRestrictionsEditModal = this.editor.open;
}
