/*
 * Shows one district in an overlay and saves, creates or deletes it. The CRUD form controls the
 * flow: it loads the district, fills the value signal behind the fields and calls the matching
 * callback when the user acts. A success shows a message and closes the overlay with a type that
 * tells the opener what happened, while a failure shows a message and leaves the overlay open.
 * Without an ID in the overlay data, the form starts blank and creates a district.
 */
import { Component, inject, signal } from '@angular/core';
import { FormField, form, pattern, required } from '@angular/forms/signals';
import { Code } from '@connectrpc/connect';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { toFormValue } from '#ui/crud-form/to-form-value.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { type District, DistrictsService } from './districts-service.ts';
import { SmDistrictsMessages as messages } from './sm-districts-messages.ts';

/**
 * The starting value of a new district, and the shape that a loaded one is converted to. A further
 * field needs an entry here to become part of the form.
 */
const BLANK = { name: '', hubspotId: '' };

/**
 * Pairs each action with the type the overlay closes with and the message shown. The keys must
 * match the action names that the CRUD form passes to onSuccess.
 */
const OUTCOMES = {
  create: [ModalOverlayActionType.CREATE, messages.SNACKBAR_CREATE_SUCCESS],
  update: [ModalOverlayActionType.SUBMIT, messages.SNACKBAR_UPDATE_SUCCESS],
  delete: [ModalOverlayActionType.DELETE, messages.SNACKBAR_DELETE_SUCCESS],
} as const;

/** Creates, changes or deletes a district. It receives the ID of an existing one. */
@Component({
  selector: 'sl-sm-district-form',
  imports: [
    FormField,
    FormTextInputComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SystemAlertComponent,
  ],
  template: `
    @let state = crud.formState();
    <sl-overlay-primary
      size="small"
      [overlayTitle]="crud.isNew() ? messages.MODAL_TITLE_ADD : messages.MODAL_TITLE_EDIT"
      [isLoading]="crud.isLoading() && !crud.isNew()"
    >
      @if (crud.error()) {
        <sl-load-status [source]="crud" [failed]="messages.GET_ERROR" />
      } @else {
        <form id="district-form" novalidate (submit)="$event.preventDefault(); crud.submit()">
          @if (state === 'invalid') {
            <sl-system-alert type="error" [message]="messages.ERROR_GENERIC" />
          }
          <sl-form-text-input [label]="messages.FIELD_LABEL_NAME" [formField]="fields.name" />
          <sl-form-text-input
            [label]="messages.FIELD_LABEL_HUBSPOT"
            [formField]="fields.hubspotId"
          />
        </form>
      }
      <ng-template #overlayFooter>
        <sl-crud-form-actions formId="district-form" [crud]="crud" />
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    form {
      display: grid;
      gap: 1rem;
    }
  `,
})
export class SmDistrictFormComponent {
  private readonly districts = inject(DistrictsService);
  private readonly failures = inject(FailureService);
  private readonly modals = inject(SystemAlertModalService);
  private readonly overlay = inject(ModalOverlayRef);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  /**
   * Undefined means that a new district is created.
   */
  protected readonly id = inject<{ id: number | undefined }>(MODAL_OVERLAY_DATA).id;

  protected readonly messages = messages;
  private readonly value = signal(BLANK);
  /**
   * A name of spaces only is not empty, so it passes the first rule. The pattern rejects it, as it
   * asks for at least one character that is not white space. The HubSpot ID has no rule and may
   * stay empty.
   */
  protected readonly fields = form(this.value, path => {
    required(path.name);
    pattern(path.name, /\S/);
  });

  protected readonly crud = createCrudForm<District>({
    form: this.fields,
    labels: {
      create: messages.BUTTON_LABEL_CREATE,
      update: messages.BUTTON_LABEL_UPDATE,
      delete: messages.BUTTON_LABEL_DELETE,
      cancel: messages.BUTTON_LABEL_CANCEL,
    },
    discardQuestion: messages.DELETE_CONFIRM_DISCARD_TITLE,
    // The service takes a numeric ID, so the one from the CRUD form is converted first.
    get: id => this.districts.get(Number(id)),
    onSetForm: district => this.value.set(toFormValue(BLANK, district)),
    // The form value has no ID, which makes the upsert create a district.
    create: () => this.districts.upsert(this.value()),
    // The form values come last and so replace the loaded ones, while the ID is kept from the
    // loaded district. For example, ID 7 named "North" with "South" typed in is sent as ID 7 named
    // "South".
    update: district => this.districts.upsert({ ...district, ...this.value() }),
    delete: ({ id }) => this.districts.delete(id),
    // Asks the user to confirm the deletion in a warning dialog.
    onDelete: () =>
      this.modals.confirm({
        modalType: SystemAlertModalType.WARNING,
        heading: messages.DELETE_CONFIRM_TITLE,
        message: messages.DELETE_CONFIRM_DESC,
        confirmActionBtn: messages.DELETE_CONFIRM_DELETE_BTN,
        closeBtn: messages.DELETE_CONFIRM_CANCEL_BTN,
      }),
    onCancel: () => this.overlay.close(ModalOverlayActionType.CLOSE),
    onSuccess: action => {
      // The action selects both parts of the outcome. For "create" these are the CREATE type and
      // the message about a created district.
      const [type, message] = OUTCOMES[action];
      this.snackBar.success(message);
      this.overlay.close(type);
    },
    onError: (action, error) => {
      // The server answers with this code when a district is still in use. Only then is the
      // special message shown, and other errors get the general message of the failed action.
      const isInUse = error instanceof GrpcError && error.code === Code.FailedPrecondition;
      this.failures.show(isInUse ? messages.STILL_IN_USE : messages.SAVE_ERROR[action], error);
    },
  });

  constructor() {
    // A constructor cannot wait, so loading continues in the background and the template follows
    // it through the state of the CRUD form.
    void this.crud.init(this.id);
  }
}
