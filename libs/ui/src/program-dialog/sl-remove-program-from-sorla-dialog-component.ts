import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { type DialogAction, DialogFrameComponent } from '../dialog/dialog-frame-component.ts';
import { LayerTitleDirective } from '../layer/layer-title-directive.ts';
import { type ProgramDialogData, ProgramDialogMessages } from './program-dialog-messages.ts';

@Component({
  selector: 'sl-remove-program-from-sorla-dialog',
  imports: [DialogFrameComponent, LayerTitleDirective],
  template: `
    <sl-dialog-frame [actions]="actions" [closeIconResult]="false">
      <p slLayerTitle class="body-md">
        {{ messages.REMOVE_QUESTION }} <b>{{ data.programName }}</b> {{ messages.FROM }}
        <b>{{ data.sorlaName }}</b>?
      </p>
    </sl-dialog-frame>
  `,
  styles: `
    p {
      padding-right: 1.5rem;
    }
  `,
})
export class SlRemoveProgramFromSorlaDialogComponent {
  protected readonly data = inject<ProgramDialogData>(DIALOG_DATA);
  protected readonly messages = ProgramDialogMessages;
  protected readonly actions: DialogAction<boolean>[] = [
    { label: ProgramDialogMessages.CANCEL, variant: 'text', result: false },
    { label: ProgramDialogMessages.REMOVE, variant: 'destructive', result: true },
  ];
}
