import { Component, computed, inject, signal } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import { Code } from '@connectrpc/connect';
import { firstValueFrom } from 'rxjs';
import type { SorlaRecord } from '#generated/sorla_manager';
import { SystemAlertSnackBarService } from '#ui/alert';
import { SlBtnComponent } from '#ui/button';
import { SlCrudFormActionsComponent, createCrudForm } from '#ui/crud-form';
import { FormDateComponent } from '#ui/date';
import { FailureService } from '#ui/failure';
import { FormTextInputComponent } from '#ui/form';
import { OverlayHost } from '#ui/layer';
import { SlFailureComponent } from '#ui/load-status';
import {
  MODAL_OVERLAY_DATA,
  ModalOverlayActionType,
  ModalOverlayRef,
  SlOverlayPrimaryComponent,
} from '#ui/overlay';
import { FormSelectComponent } from '#ui/select';
import { SlSuccessDialogService } from '#ui/success';
import { GrpcError } from '#wire/client';
import { SorlaFacade } from '#app/session';
import { AddressComponent } from '#app/shared/places/components';
import { SorlaService } from '#app/shared/sorla';
import { SorlaLogoFieldComponent } from '#app/shared/sorla/components';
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

/** Creates a Sorla, or edits, opens or destroys the one whose hash it is given. */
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
    SlFailureComponent,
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
    const error = this.crud.loadError();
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
