import { Component, computed, inject, signal } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import { Code } from '@connectrpc/connect';
import { firstValueFrom } from 'rxjs';
import type { SorlaRecord } from '#generated/sorla_manager';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { FormDateComponent } from '#ui/date/form-date-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { AddressComponent } from '#app/shared/places/address-component.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import { SorlaLogoFieldComponent } from '#app/shared/sorla/sorla-logo-field-component.ts';
import { SorlaDashboardModulesComponent } from '../modules/sorla-dashboard-modules-component.ts';
import { SmDataService } from '../sm-data-service.ts';
import { SmDataStatusComponent } from '../sm-data-status-component.ts';
import {
  SCHOOL_TYPE_LABELS,
  STATUS_LABELS,
  TYPE_LABELS,
  optionsOf,
} from '../sorla-manager-constants.ts';
import { SorlaOpenerService } from '../sorla-opener-service.ts';
import { DestroySorlaDialogComponent } from './destroy-sorla-dialog-component.ts';
import { SmsSettingsComponent } from './sms-settings-component.ts';
import { SorlaFormMessages as messages } from './sorla-form-messages.ts';
import { SorlaFormService } from './sorla-form-service.ts';
import { sorlaFormSchema, toSorlaFormValue } from './sorla-form-value.ts';

/** Creates, edits, opens or destroys a Sorla. It receives the hash of an existing one. */
@Component({
  selector: 'sl-sorla-form',
  imports: [
    AddressComponent,
    FormDateComponent,
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    SlBtnComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SmDataStatusComponent,
    SmsSettingsComponent,
    SorlaDashboardModulesComponent,
    SorlaLogoFieldComponent,
  ],
  templateUrl: './sorla-form-component.html',
  styleUrl: './sorla-form-component.css',
})
export class SorlaFormComponent {
  private readonly failures = inject(FailureService);
  private readonly host = inject(OverlayHost);
  private readonly opener = inject(SorlaOpenerService);
  private readonly overlay = inject(ModalOverlayRef);
  private readonly service = inject(SorlaFormService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly sorlaService = inject(SorlaService);
  private readonly successDialog = inject(SlSuccessDialogService);
  protected readonly data = inject(SmDataService);
  protected readonly hash = inject<{ hash: string | undefined }>(MODAL_OVERLAY_DATA).hash;

  protected readonly messages = messages;
  protected readonly types = optionsOf(TYPE_LABELS);
  protected readonly statuses = optionsOf(STATUS_LABELS);
  protected readonly schoolTypes = optionsOf(SCHOOL_TYPE_LABELS);

  private initialFields = toSorlaFormValue();
  private readonly value = signal(this.initialFields);
  protected readonly fields = form(this.value, sorlaFormSchema(!this.hash));

  protected readonly crud = createCrudForm<SorlaRecord>({
    form: this.fields,
    labels: {
      create: messages.BUTTON_LABEL_CREATE,
      update: messages.BUTTON_LABEL_SAVE,
      delete: messages.BUTTON_LABEL_DELETE,
      cancel: messages.BUTTON_LABEL_CANCEL,
    },
    get: hash => this.sorlaService.getSorla(String(hash)),
    onSetForm: record => this.value.set((this.initialFields = toSorlaFormValue(record))),
    create: () => this.service.create(this.value()),
    update: () => this.service.update(this.hash!, this.initialFields, this.value()),
    delete: () => this.sorlaService.deleteSorla(this.hash!),
    onDelete: () => this.askToDestroy(),
    onCancel: () => this.overlay.close(ModalOverlayActionType.CLOSE),
    onSuccess: (action, hasChanged) => {
      if (action === 'create') {
        this.overlay.close(ModalOverlayActionType.CREATE);
        this.snackBar.success(messages.CREATED);
        this.successDialog.open({ text: messages.CREATED_MODAL });
      } else if (action === 'delete') {
        this.overlay.close(ModalOverlayActionType.DELETE);
        this.snackBar.success(messages.DELETED);
      } else {
        this.overlay.close(ModalOverlayActionType.SUBMIT);
        if (hasChanged) this.snackBar.success(messages.UPDATED);
      }
    },
    onError: (action, error) => {
      const { message } = error as Error;
      const texts = {
        create: messages.CREATE_ERROR(message),
        update: messages.UPDATE_ERROR(message),
        delete: messages.DELETE_ERROR,
      };
      this.failures.show(texts[action], error);
    },
  });

  protected readonly isOpening = signal(false);
  protected readonly loadError = computed(() => {
    const error = this.crud.error();
    return messages.LOAD_ERROR(Code[error instanceof GrpcError ? error.code : Code.NotFound]);
  });

  constructor() {
    void this.crud.init(this.hash);
  }

  protected async openSorla(hash: string): Promise<void> {
    this.isOpening.set(true);
    await this.opener.open(hash, () => this.overlay.close(ModalOverlayActionType.NAVIGATE));
    this.isOpening.set(false);
  }

  private async askToDestroy(): Promise<boolean> {
    if (this.hash === this.sorlaFacade.sorlaInfo()?.hash) {
      this.snackBar.error(messages.DELETE_CURRENT);
      return false;
    }
    const data = { confirmDestroy: this.value().name };
    const dialog = this.host.openDialog<boolean>(DestroySorlaDialogComponent, { data });
    return (await firstValueFrom(dialog.closed)) === true;
  }
}
