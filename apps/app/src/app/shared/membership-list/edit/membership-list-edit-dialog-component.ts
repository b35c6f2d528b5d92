/*
 * Lets someone change a membership list in an overlay, or delete it. The opener passes a row and
 * switches for what may be changed; the constructor starts `crud`, whose callbacks fetch the
 * stored record and copy its values into the `fields` signal. A picture is picked in a second
 * overlay and kept apart in `chosenImage`. `edited` merges record, picture and fields into one
 * row, from which both the displayed image and the saved data are derived.
 */
import { Component, ViewContainerRef, computed, inject, signal } from '@angular/core';
import { FormField, form, min, required } from '@angular/forms/signals';
import type { MembershipListRecord } from '#domain/membership-list/membership-list-record.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { MembershipListEditMessages as messages } from '../membership-list-messages.ts';
import { MembershipListService } from '../membership-list-service.ts';
import { type MembershipListRow, imageOf, nameOf } from '../membership-list-row.ts';
import {
  type MembershipListImage,
  MembershipListImageEditDialogComponent,
} from '../components/membership-list-image-edit-dialog-component.ts';

export interface MembershipListEditData {
  /** The list to edit. If it has an `id`, it is fetched again. */
  readonly list: MembershipListRow;
  readonly config: Readonly<
    Record<`change${'Name' | 'Color' | 'Priority' | 'Image'}` | 'canDelete', boolean>
  >;
}

/**
 * Saving fills `updatedList` and deleting fills `deletedListId`, so the opener can tell the two
 * apart by which one is set.
 */
export interface MembershipListEditResult {
  readonly updatedList?: MembershipListRecord;
  readonly deletedListId?: number;
}

/** Changes the picture, name, color and priority of a list, or deletes it. */
@Component({
  selector: 'sl-mlt-edit',
  imports: [
    FormField,
    FormTextInputComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlIconComponent,
    SlOverlayPrimaryComponent,
  ],
  templateUrl: './membership-list-edit-dialog-component.html',
  styleUrl: './membership-list-edit-dialog-component.css',
})
export class MembershipListEditDialogComponent {
  private readonly lists = inject(MembershipListService);
  private readonly askToDelete = injectAskToDelete();
  private readonly overlays = inject(ModalOverlayService);
  private readonly viewContainer = inject(ViewContainerRef);
  protected readonly data = inject<MembershipListEditData>(MODAL_OVERLAY_DATA);

  protected readonly messages = messages;
  private readonly fields = signal<{ name: string; color: string; priority: number | null }>({
    name: '',
    color: '',
    priority: 0,
  });
  protected readonly listForm = form(this.fields, list => {
    // Demanded only where the name can be changed. Otherwise a list without a name would make the
    // form invalid with no permitted way to correct it.
    if (this.data.config.changeName) required(list.name);
    min(list.priority, 0);
  });
  private readonly chosenImage = signal<MembershipListImage | undefined>(undefined);
  /**
   * Later spreads win: first the stored record, or the opener's row while there is none, then the
   * chosen picture, then the form's values. Properties outside the form, such as the ID, therefore
   * survive a save. The priority becomes a whole number: 2.5 is sent as 3, and an emptied field
   * (null) as 0. `crud` is declared further down, which works because a computed runs only when it
   * is read.
   */
  private readonly edited = computed((): MembershipListRow => {
    const { name, color, priority } = this.fields();
    return {
      ...(this.crud.record() ?? this.data.list),
      ...this.chosenImage(),
      name: name.trim(),
      color,
      priority: Math.round(priority ?? 0),
    };
  });
  protected readonly image = computed(() => imageOf(this.edited()));

  protected readonly crud = createCrudForm<MembershipListRecord, MembershipListEditResult>({
    ...injectOverlayOutcome({ update: messages.SAVE_ERROR, delete: messages.DELETE_ERROR }),
    form: this.listForm,
    // The picture is not a form field, so choosing one leaves the form itself unchanged and has to
    // be reported separately.
    hasOtherChanges: () => !!this.chosenImage(),
    labels: {
      create: messages.BUTTON_LABEL_CREATE,
      update: messages.BUTTON_LABEL_SAVE,
      delete: messages.BUTTON_LABEL_DELETE,
      cancel: messages.BUTTON_LABEL_CANCEL,
    },
    get: id => this.lists.getMembershipList(Number(id)),
    onSetForm: stored => {
      // The defaults replace only undefined values, so a list without a color or priority starts
      // with '' and 0.
      const { name = '', color = '', priority = 0 } = stored ?? this.data.list;
      this.fields.set({ name, color, priority });
    },
    create: () => this.save(),
    update: () => this.save(),
    delete: ({ id }) => this.lists.deleteMembershipList(id).then(() => ({ deletedListId: id })),
    // The question names the list as the opener passed it, not as it is currently typed in the
    // form.
    onDelete: () =>
      this.askToDelete(
        messages.DELETE_QUESTION(nameOf(this.data.list)),
        messages.BUTTON_LABEL_DELETE,
      ),
  });

  constructor() {
    void this.crud.init(this.data.list.id);
  }

  protected chooseImage(): void {
    const isSticker = this.data.list.listType === MembershipListType.STICKER;
    this.overlays
      .open<MembershipListImage>(
        MembershipListImageEditDialogComponent,
        { data: { imagePreset: isSticker ? 'sticker' : undefined } },
        this.viewContainer,
      )
      .afterClosed.subscribe(({ data: image }) => {
        // Closing the picture overlay without a usable image keeps the earlier choice.
        if (image && imageOf(image)) this.chosenImage.set(image);
      });
  }

  private async save(): Promise<MembershipListEditResult> {
    return { updatedList: await this.lists.updateMembershipList(this.edited()) };
  }
}
