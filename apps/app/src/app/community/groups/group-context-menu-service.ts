/*
 * Builds the context menu of a group from the user's rights and carries out what is picked there.
 * One private method decides the entries, and both the check for a menu and its opening go through
 * it, so the two can't disagree. Editing opens a form in the overlay outlet, while leaving and
 * deleting ask for confirmation first and then hand over to the service for group changes.
 */
import { Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { type GroupRecord, isOwner } from '#domain/group/group-record.ts';
import { GroupsRoute } from '#domain/group/groups-route.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import {
  type SystemAlertModalData,
  SystemAlertModalType,
} from '#ui/alert-modal/system-alert-modal-data.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { GroupChangesService } from '#app/shared/group-data/group-changes-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import type { GroupMenuRequest } from './cards/group-preview-component.ts';
import { GroupMenuMessages as messages } from './groups-messages.ts';

/** The menu of a group, with the actions that are available to the user: edit, leave and delete. */
@Service()
export class GroupContextMenuService {
  private readonly alertModal = inject(SystemAlertModalService);
  private readonly changes = inject(GroupChangesService);
  private readonly groups = inject(GroupsFacade);
  private readonly root = inject(RootService);
  private readonly router = inject(Router);

  hasActions(group: GroupRecord): boolean {
    return this.actionsFor(group).length > 0;
  }

  /** Does nothing if no action is available. */
  onGroupContextMenu({ group, x, y }: GroupMenuRequest): void {
    const items = this.actionsFor(group);
    if (items.length) this.root.openGlobalMenu({ x, y, items });
  }

  /**
   * The order of the conditions is the order in the menu. The entry for leaving has two places: an
   * owner gets it between edit and delete, a plain member gets it last. An owner with both rights
   * sees edit, leave, delete.
   */
  private actionsFor(group: GroupRecord) {
    const edit = { name: messages.EDIT, click: () => void this.openEdit(group) };
    const leave = { name: messages.LEAVE, click: () => void this.openLeaveDialog(group) };
    const remove = { name: messages.DELETE, click: () => void this.openDelete(group) };
    return [
      ...(this.groups.may('edit', group) ? [edit] : []),
      ...(isOwner(group) ? [leave] : []),
      ...(this.groups.may('delete', group) ? [remove] : []),
      ...(group.rank === 'MEMBER' && this.groups.mayLeave(group) ? [leave] : []),
    ];
  }

  /**
   * Navigates only the overlay outlet, so the page in the primary outlet stays open behind the
   * form. The hash becomes the `groupHash` parameter of the route.
   */
  openEdit({ hash }: GroupRecord): Promise<boolean> {
    const form = [GroupsRoute.ROOT, GroupsRoute.OVERLAY_UPDATE, hash];
    return this.router.navigate(['/', { outlets: { [OverlayOutlet.OVERLAY]: form } }]);
  }

  async openDelete(group: GroupRecord): Promise<void> {
    const isConfirmed = await this.ask(messages.DELETE_QUESTION, messages.DELETE, {
      message: messages.DELETE_CONSEQUENCE,
      isDestructive: true,
    });
    if (!isConfirmed) return;
    // The deletion starts before the navigation and is awaited after it, so the list opens without
    // waiting for the answer. The returned promise still settles with the result of the deletion.
    const deletion = this.changes.dispatchDeleteGroup(group);
    await this.router.navigate(['/', GroupsRoute.ROOT, GroupsRoute.LIST]);
    await deletion;
  }

  /** Owners can't leave before another member has become the owner. */
  async openLeaveDialog(group: GroupRecord, noSuccessInterstitial = false): Promise<void> {
    if (isOwner(group)) return this.openOwnerLeaveDialog(group);
    if (!(await this.ask(messages.LEAVE_QUESTION(group.name), messages.LEAVE))) return;
    await this.changes.dispatchLeaveGroup(group, noSuccessInterstitial);
  }

  async openOwnerLeaveDialog(group: GroupRecord): Promise<void> {
    if (await this.ask(messages.OWNER_LEAVE, messages.EDIT_GROUP)) await this.openEdit(group);
  }

  /**
   * Resolves to whether the user confirmed. `more` is spread first, so the fixed fields win if it
   * contains one of them too.
   */
  private ask(
    heading: string,
    confirmActionBtn: string,
    more: Partial<SystemAlertModalData> = {},
  ): Promise<boolean> {
    return this.alertModal.confirm({
      ...more,
      modalType: SystemAlertModalType.WARNING,
      heading,
      confirmActionBtn,
      closeBtn: messages.CANCEL,
    });
  }
}
