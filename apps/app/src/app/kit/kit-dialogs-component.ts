import { Component, type Type, inject } from '@angular/core';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { EventCodeCheckInDialogComponent } from '#ui/content-dialog/event-code-check-in-dialog-component.ts';
import { SlDebugContentDialogComponent } from '#ui/content-dialog/sl-debug-content-dialog-component.ts';
import { IconAlertDialogComponent } from '#ui/dialog/icon-alert-dialog-component.ts';
import { SlCancelConfirmDialogComponent } from '#ui/dialog/sl-cancel-confirm-dialog-component.ts';
import { SlConfirmationDialogComponent } from '#ui/dialog/sl-confirmation-dialog-component.ts';
import { SlDeleteImageConfirmationDialogComponent } from '#ui/dialog/sl-delete-image-confirmation-dialog-component.ts';
import {
  SlDialogActionDirective,
  SlDialogComponent,
  SlDialogTextDirective,
} from '#ui/dialog/sl-dialog-component.ts';
import { SlKeepDiscardDialogComponent } from '#ui/dialog/sl-keep-discard-dialog-component.ts';
import { SlRemoveProgramConfirmDialogComponent } from '#ui/dialog/sl-remove-program-confirm-dialog-component.ts';
import { ValidationErrorDialogService } from '#ui/dialog/validation-error-dialog-service.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { SlAddProgramToSorlaDialogComponent } from '#ui/program-dialog/sl-add-program-to-sorla-dialog-component.ts';
import { SlRemoveProgramFromSorlaDialogComponent } from '#ui/program-dialog/sl-remove-program-from-sorla-dialog-component.ts';

const program = { programName: 'Kindness week', sorlaName: 'Maple Ridge' };

const DIALOGS: [label: string, component: Type<unknown>, data: object][] = [
  [
    'Confirmation',
    SlConfirmationDialogComponent,
    { text: { description: 'Archive 3 people?', deleteBtn: 'Archive' } },
  ],
  [
    'Cancel or confirm',
    SlCancelConfirmDialogComponent,
    { title: 'Leave the group?', text: 'Its posts leave your feed.' },
  ],
  [
    'Icon alert',
    IconAlertDialogComponent,
    { title: 'File too large', text: 'Choose one below 10 MB.', 'sl-icon': 'warning-o' },
  ],
  [
    'Type to delete',
    SlRemoveProgramConfirmDialogComponent,
    { titleLocaleValue: 'Person', matchString: 'Mensah' },
  ],
  ['Keep a draft', SlKeepDiscardDialogComponent, {}],
  ['Delete an image', SlDeleteImageConfirmationDialogComponent, {}],
  ['Add a program', SlAddProgramToSorlaDialogComponent, program],
  ['Remove a program', SlRemoveProgramFromSorlaDialogComponent, program],
  [
    'Event code',
    EventCodeCheckInDialogComponent,
    {
      eventReasonId: 1,
      eventTitle: 'Science fair',
      checkInToEvent: () => Promise.resolve({ errorMessage: '' }),
    },
  ],
  [
    'Content debug',
    SlDebugContentDialogComponent,
    {
      contentMetadata: { typeString: 'POST', contentHash: 'f41c' },
      republish: () => Promise.resolve(),
    },
  ],
];

@Component({
  selector: 'sl-kit-dialogs',
  imports: [SlBtnComponent, SlDialogActionDirective, SlDialogComponent, SlDialogTextDirective],
  template: `
    <div>
      <sl-btn variant="outlined" (pressed)="ask()">Question</sl-btn>
      @for (dialog of dialogs; track dialog[0]) {
        <sl-btn variant="outlined" (pressed)="layers.openDialog(dialog[1], { data: dialog[2] })">{{
          dialog[0]
        }}</sl-btn>
      }
      <sl-btn variant="outlined" (pressed)="showBlocked()">Blocked people</sl-btn>
      <sl-btn variant="outlined" (pressed)="own.open()">Of the page</sl-btn>
    </div>
    <sl-dialog #own>
      <sl-dialog-title>Remove this photo?</sl-dialog-title>
      <sl-dialog-content>It leaves the gallery for everyone.</sl-dialog-content>
      <sl-btn variant="text" [sl-dialog-action]="false">Cancel</sl-btn>
      <sl-btn variant="destructive" [sl-dialog-action]="true">Remove</sl-btn>
    </sl-dialog>
  `,
  styleUrl: './kit-section.css',
})
export class KitDialogsComponent {
  private readonly alertModal = inject(SystemAlertModalService);
  private readonly validationErrors = inject(ValidationErrorDialogService);
  protected readonly layers = inject(OverlayHost);
  protected readonly dialogs = DIALOGS;

  protected ask(): void {
    void this.alertModal.open({
      modalType: SystemAlertModalType.WARNING,
      heading: 'Hall pass request',
      message: 'Approve this pass for the next 10 minutes?',
      detailedMessage: [
        ['Student', 'Kofi Mensah'],
        ['Hall pass', 'Restroom'],
      ],
      closeBtn: 'Deny',
      confirmActionBtn: 'Approve',
    });
  }

  protected showBlocked(): void {
    this.validationErrors.open({
      data: { title: 'Blocked', message: '2 students have no access.' },
    });
  }
}
