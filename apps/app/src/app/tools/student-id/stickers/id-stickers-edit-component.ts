/*
 * Edits one sticker or the no-access mark in a form, with its picture held in a signal beside that
 * form. The CRUD helper drives the flow: it loads the record, fills the form, and calls back to
 * create, update or delete. Creating and updating both end in the same save method, which joins
 * the record, the chosen picture and the form's fields. The picture therefore has to be reported
 * to the helper and to the validation separately.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormField, form, max, min, validate } from '@angular/forms/signals';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlTooltipComponent } from '#ui/text/sl-tooltip-component.ts';
import {
  type MembershipListRow,
  imageOf,
} from '#app/shared/membership-list/membership-list-row.ts';
import { MembershipListService } from '#app/shared/membership-list/membership-list-service.ts';
import {
  type MembershipListImage,
  MembershipListImageEditDialogComponent,
} from '#app/shared/membership-list/components/membership-list-image-edit-dialog-component.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { IdStickerMessages as Messages } from './id-sticker-messages.ts';

/**
 * Limits both what a user may type and what nextPriority hands out, so a suggested number passes
 * the form's own rule.
 */
const MAX_PRIORITY = 999_999;

/** Creates or edits a sticker, or the no-access mark. Closes with CREATE, SUBMIT, DELETE or CLOSE. */
@Component({
  selector: 'sl-id-stickers-edit',
  imports: [
    FormField,
    FormTextInputComponent,
    MembershipListTableComponent,
    SlCrudFormActionsComponent,
    SlIconComponent,
    SlOverlayPrimaryComponent,
    SlTooltipComponent,
  ],
  templateUrl: './id-stickers-edit-component.html',
  styles: `
    form {
      margin-bottom: 1.5rem;
    }
    .image {
      --sl-icon-size: 3rem;
      display: grid;
      place-items: center;
      gap: 0.5rem;
      padding: 1.25rem;
      border: 1.5px dashed var(--sl-border-control);
      border-radius: var(--sl-radius-large);
      font: var(--sl-type-label-md);
    }
    img {
      width: 5rem;
      height: 5rem;
      object-fit: contain;
    }
    .priority {
      display: grid;
      grid-template-columns: 1fr auto;
      align-items: center;
      gap: 0.5rem;
    }
    [role='alert'] {
      color: var(--sl-color-error);
      font: var(--sl-type-body-sm);
    }
  `,
})
export class IdStickersEditComponent {
  private readonly lists = inject(MembershipListService);
  private readonly modals = inject(SystemAlertModalService);
  private readonly overlays = inject(ModalOverlayService);

  /**
   * Undefined when the editor was opened to create a sticker.
   */
  protected readonly item = inject<{ item?: MembershipListRow }>(MODAL_OVERLAY_DATA).item;
  /**
   * Worked out once, as the type of a list doesn't change while it is edited. The no-access mark
   * needs neither a name nor a picture, so two rules below depend on this.
   */
  protected readonly isNoAccess = this.item?.listType === MembershipListType.NO_ACCESS;
  protected readonly messages = Messages;

  /** Kept outside the form, which would add properties of its own to the picture's message. */
  private readonly chosenImage = signal<MembershipListImage | undefined>(undefined);
  /**
   * A newly chosen picture wins over the one of the loaded record, and a new sticker starts with
   * neither. The field crud is set further down, which works because a computed runs only when it
   * is first read.
   */
  private readonly shownImage = computed(
    (): Partial<MembershipListImage> => this.chosenImage() ?? this.crud.source() ?? {},
  );
  protected readonly image = computed(() => imageOf(this.shownImage()));
  protected readonly isImageMissing = computed(() => !this.isNoAccess && !this.image());

  /**
   * A priority of null means that the field is empty, and saving then picks a number. Zero is a
   * real priority.
   */
  private readonly value = signal({ name: '', priority: null as number | null });
  protected readonly stickerForm = form(this.value, path => {
    requiredText(path.name, { when: () => !this.isNoAccess });
    min(path.priority, 0);
    max(path.priority, MAX_PRIORITY);
    // The limits alone would let 2.5 pass. An empty field is checked as 0 and so counts as valid.
    validate(path.priority, ({ value }) =>
      Number.isInteger(value() ?? 0) ? null : { kind: 'integer', message: Messages.WHOLE_NUMBER },
    );
    // Set on the whole form, because the picture has no field of its own. It keeps the form
    // invalid until a sticker has a picture.
    validate(path, () => (this.isImageMissing() ? { kind: 'image' } : null));
  });

  protected readonly crud = createCrudForm<MembershipListRow>({
    ...injectOverlayOutcome({ update: Messages.SAVE_ERROR, delete: Messages.DELETE_ERROR }),
    form: this.stickerForm,
    discardQuestion: Messages.DISCARD_QUESTION,
    // The form can't notice a new picture, so without this line a change of the picture alone
    // would not count as a change.
    hasOtherChanges: () => !!this.chosenImage(),
    get: id => this.lists.getMembershipList(Number(id)),
    // Runs without a record for a new sticker, which gives an empty name and no priority.
    onSetForm: sticker =>
      this.value.set({ name: sticker?.name ?? '', priority: sticker?.priority ?? null }),
    // A new sticker begins with just these two properties, and save adds the rest.
    create: () => this.save({ listType: MembershipListType.STICKER, active: true }),
    update: sticker => this.save(sticker),
    delete: ({ id }) => this.lists.deleteMembershipList(id!),
    onDelete: () =>
      this.modals.confirm({
        modalType: SystemAlertModalType.WARNING,
        heading: Messages.DELETE_QUESTION,
        confirmActionBtn: Messages.DELETE,
        closeBtn: Messages.CANCEL,
        isDestructive: true,
      }),
  });

  constructor() {
    // Has to come after the field initializers, because the callbacks use the form and the
    // signals. The row from the table is passed along as the record known so far. The promise
    // isn't awaited, as a constructor can't wait.
    void this.crud.init(this.item?.id, { known: this.item });
  }

  /**
   * Opens the picture dialog with the picture shown now, so a second visit starts from the last
   * choice. If the dialog closes without data, the earlier choice stays. The sticker itself is
   * unchanged until the form is saved.
   */
  protected selectImage(): void {
    const { assetPath = '', bannerHash = '', bannerImage } = this.shownImage();
    const data = { imagePreset: 'sticker', image: { assetPath, bannerHash, bannerImage } };
    this.overlays
      .open<MembershipListImage>(MembershipListImageEditDialogComponent, { data })
      .afterClosed.subscribe(({ data: image }) => image && this.chosenImage.set(image));
  }

  /**
   * Gives the number after the highest one in use: priorities 3 and 7 lead to 8. The 0 in Math.max
   * covers an empty list, which leads to 1 instead of minus infinity. If 999,999 is taken, the
   * result is 999,999 again, so priorities needn't be unique.
   */
  private async nextPriority(): Promise<number> {
    const stickers = await this.lists.getMembershipListByType([MembershipListType.STICKER]);
    const last = Math.max(0, ...stickers.map(({ priority }) => priority));
    return Math.min(last + 1, MAX_PRIORITY);
  }

  /** Sends no members, so that people who were added meanwhile stay. */
  private async save(sticker: MembershipListRow) {
    // Reads the form before the request for the next priority, so typing in the meantime doesn't
    // change what is sent.
    const { name, priority } = this.value();
    const fields = {
      name: name.trim(),
      priority: priority ?? (await this.nextPriority()),
      members: [],
    };
    // The order matters, since later parts win: the record first, then a chosen picture, then the
    // fields of the form. Without a new picture, the middle part adds nothing and the record's
    // picture stays.
    return this.lists.updateMembershipList({ ...sticker, ...this.chosenImage(), ...fields });
  }
}
