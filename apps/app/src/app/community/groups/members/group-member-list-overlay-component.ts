/*
 * Shows the members of one group in an overlay and handles what a manager does there: answering
 * requests, removing a member, or moving on to managing the members. The group and its details are
 * read from the facade by hash, and a resource starts the loading of the details. Accepting,
 * declining and removing go through one private method, which runs the change and passes on the
 * message for a failure.
 */
import { Component, computed, inject, resource } from '@angular/core';
import type { GroupDetailsRecord } from '#domain/group/group-record.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { unlessTooLate } from '#ui/failure/failure-reason.ts';
import { type CallOptions, injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { GroupChangesService } from '#app/shared/group-data/group-changes-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { GroupMemberMessages as messages, GroupMenuMessages } from '../groups-messages.ts';
import { type GroupMember, GroupMembersListComponent } from './group-members-list-component.ts';
import { GroupMembersService } from './group-members-service.ts';

/** The members of a group. People who manage it can also answer requests to join. */
@Component({
  selector: 'sl-group-member-list-overlay',
  imports: [
    GroupMembersListComponent,
    SlBtnComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
  ],
  template: `
    <sl-overlay-primary
      size="small"
      [overlayTitle]="messages.MEMBERS"
      [overlaySubtitle]="group()?.name ?? ''"
    >
      <sl-load-status [source]="loaded" [failed]="messages.LOAD_FAILED" />
      @if (details(); as groupDetails) {
        <sl-group-members-list
          [groupDetails]="groupDetails"
          [currentPersonHash]="personHash()"
          [canUpdateMembers]="canUpdateMembers()"
          (acceptMember)="accept($event)"
          (declineMember)="decline($event)"
          (memberMenu)="openMenu($event)"
        >
          @if (canUpdateMembers()) {
            <sl-btn variant="outlined" icon="sl-people-menu-o" (pressed)="manageMembers()">{{
              messages.MANAGE
            }}</sl-btn>
          }
        </sl-group-members-list>
      }
    </sl-overlay-primary>
  `,
})
export class GroupMemberListOverlayComponent {
  private readonly alertModal = inject(SystemAlertModalService);
  private readonly calls = injectCallRunner();
  private readonly changes = inject(GroupChangesService);
  private readonly groups = inject(GroupsFacade);
  private readonly members = inject(GroupMembersService);
  private readonly overlay = inject(ModalOverlayRef);
  private readonly root = inject(RootService);
  /**
   * Comes from the data that the overlay was opened with and doesn't change, so one instance
   * belongs to one group.
   */
  private readonly hash = inject<{ groupHash: string }>(MODAL_OVERLAY_DATA).groupHash;
  protected readonly personHash = inject(AuthInfoService).authPersonHash;

  protected readonly messages = messages;
  protected readonly group = computed(() => this.groups.getGroup(this.hash));
  /**
   * Empty until the details are there, and the template shows the list only then. Reading from the
   * facade keeps the list in step with later changes to its data.
   */
  protected readonly details = computed(() => this.groups.getGroupDetails(this.hash));
  /**
   * The group can be undefined here, so the check has to cope with that.
   */
  protected readonly canUpdateMembers = computed(() =>
    this.groups.may('manageMembers', this.group()),
  );
  /**
   * Its value isn't used; it only gives the load status something to watch. Without `params`, the
   * loader runs once by itself and not again when signals change.
   */
  protected readonly loaded = resource({
    loader: () => this.groups.dispatchLoadGroupDetails(this.hash),
  });

  protected accept({ person }: GroupMember): void {
    const call = () => this.changes.acceptMember(this.hash, person.personHash);
    const failed = messages.ACCEPT_FAILED(person.displayName);
    // Passes two messages: the general one with the person's name, and one for a request that has
    // been answered in the meantime, for example by another manager.
    this.run(call, unlessTooLate(failed, messages.ALREADY_ANSWERED));
  }

  protected decline({ person }: GroupMember): void {
    const call = () => this.changes.declineMember(this.hash, person.personHash);
    const failed = messages.DECLINE_FAILED(person.displayName);
    this.run(call, unlessTooLate(failed, messages.ALREADY_ANSWERED));
  }

  /**
   * The coordinates place the menu where it was requested. The click handler keeps the member, so
   * the removal concerns the person whose menu was opened.
   */
  protected openMenu({ member, x, y }: { member: GroupMember; x: number; y: number }): void {
    const items = [{ name: messages.REMOVE, click: () => void this.remove(member) }];
    this.root.openGlobalMenu({ x, y, items });
  }

  protected manageMembers(): void {
    // The group is read before the overlay closes, and the next step opens after that, so the two
    // don't overlap. If the group is unknown, the overlay just closes.
    const group = this.group();
    this.overlay.close(ModalOverlayActionType.CLOSE);
    if (group) void this.members.manageMembers(group);
  }

  private async remove({ person }: GroupMember): Promise<void> {
    const isConfirmed = await this.alertModal.confirm({
      modalType: SystemAlertModalType.WARNING,
      heading: messages.REMOVE,
      message: messages.REMOVE_QUESTION,
      confirmActionBtn: messages.REMOVE,
      isDestructive: true,
      closeBtn: GroupMenuMessages.CANCEL,
    });
    // Nothing is sent without a confirmation. The failure message is a plain text here, because a
    // removal has no case of being answered already.
    if (!isConfirmed) return;
    // The service takes a list of people, so the single hash is wrapped in an array.
    const call = () => this.changes.removeMembers(this.hash, [person.personHash]);
    this.run(call, messages.REMOVE_FAILED(person.displayName));
  }

  /**
   * Takes a function instead of a promise, so the request starts under the control of the runner.
   * The details that the call returns are dropped here, because the template reads them from the
   * facade.
   */
  private run(call: () => Promise<GroupDetailsRecord>, failed: CallOptions['failed']): void {
    void this.calls.run(call, { failed });
  }
}
