/*
 * Lists the stickers together with the no-access mark and opens an editor for a new or an existing
 * one. The button and the table share one function: without a row it creates, with a row it edits.
 * When the editor closes, its action type picks the message to show, and then the table is told to
 * reload through a subject.
 */
import { Component, ViewContainerRef, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import type { MembershipListRow } from '#app/shared/membership-list/membership-list-row.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { IdStickerMessages as Messages } from './id-sticker-messages.ts';
import { IdStickersEditComponent } from './id-stickers-edit-component.ts';

/**
 * Partial on purpose: an action without an entry, such as closing the editor without saving, shows
 * no message.
 */
const OUTCOMES: Partial<Record<ModalOverlayActionType, string>> = {
  [ModalOverlayActionType.CREATE]: Messages.CREATED,
  [ModalOverlayActionType.SUBMIT]: Messages.UPDATED,
  [ModalOverlayActionType.DELETE]: Messages.DELETED,
};

/** The Sorla's stickers and its no-access mark, with the people who have them. */
@Component({
  selector: 'sl-id-stickers',
  imports: [MembershipListTableComponent, SlBtnComponent],
  template: `
    <div class="page-actions">
      <sl-btn id="id-stickers-click-create" icon="sl-add" (pressed)="edit()">
        {{ messages.CREATE_BUTTON }}
      </sl-btn>
    </div>
    <sl-membership-list-table
      canChangeName
      canChangeStatus
      canChangeImage
      canChangePriority
      canRemoveAll
      placeholderIcon="sl-lock"
      [descriptions]="false"
      [types]="types"
      [refreshList]="refresh"
      [editListFn]="edit"
    />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      align-content: start;
      gap: 1rem;
      padding: 1.5rem 1.75rem 2rem;
    }
    @media (width < 960px) {
      :host {
        grid-template-rows: 1fr auto;
        align-items: start;
        min-height: 100%;
        padding: 1rem 1rem 0;
      }
    }
  `,
})
export default class IdStickersComponent {
  private readonly overlays = inject(ModalOverlayService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly viewContainer = inject(ViewContainerRef);

  protected readonly messages = Messages;
  protected readonly types = [MembershipListType.STICKER, MembershipListType.NO_ACCESS];
  /**
   * A plain Subject keeps no value, so a signal sent before the table subscribes is lost. Here it
   * fires only after an editor closes.
   */
  protected readonly refresh = new Subject<void>();

  /**
   * An arrow function in a field, because the table receives it as an input and calls it without
   * this component. A normal method would lose its "this" there, and with it the overlays and the
   * snack bar.
   */
  protected readonly edit = (item?: MembershipListRow): void => {
    const editor = this.overlays.open(
      IdStickersEditComponent,
      { data: { item } },
      this.viewContainer,
    );
    // The handler relies on a close event that has a type, which is the key into the messages
    // above.
    editor.afterClosed.subscribe(({ type }) => {
      if (OUTCOMES[type]) this.snackBar.success(OUTCOMES[type]);
      // Also after "Cancel", because changes of the members are saved at once.
      this.refresh.next();
    });
  };
}
