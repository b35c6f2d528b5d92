import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, computed, inject, signal } from '@angular/core';
import { startOfDay } from 'date-fns';
import { FormDateComponent } from '../date/form-date-component.ts';
import { type DialogAction, DialogFrameComponent } from '../dialog/dialog-frame-component.ts';
import { LayerTitleDirective } from '../layer/layer-title-directive.ts';
import { type ProgramDialogData, ProgramDialogMessages } from './program-dialog-messages.ts';

/**
 * Asks for the day on which the program's content starts. Closes with the day, or without a result.
 */
@Component({
  selector: 'sl-add-program-to-sorla-dialog',
  imports: [DialogFrameComponent, FormDateComponent, LayerTitleDirective],
  template: `
    <sl-dialog-frame [actions]="actions()">
      <p slLayerTitle class="body-md">
        {{ messages.ADD_QUESTION }} <b>{{ data.programName }}</b> {{ messages.TO }}
        <b>{{ data.sorlaName }}</b>?
      </p>
      <sl-form-date [label]="messages.START_DATE" [(value)]="startDate" />
    </sl-dialog-frame>
  `,
  styles: `
    p {
      padding-right: 1.5rem;
    }
    sl-form-date {
      margin-top: 0.75rem;
    }
  `,
})
export class SlAddProgramToSorlaDialogComponent {
  protected readonly data = inject<ProgramDialogData>(DIALOG_DATA);
  protected readonly messages = ProgramDialogMessages;
  protected readonly startDate = signal<Date | null>(new Date());
  protected readonly actions = computed<DialogAction<Date>[]>(() => [
    { label: ProgramDialogMessages.CANCEL, variant: 'text' },
    { label: ProgramDialogMessages.ADD, result: startOfDay(this.startDate() ?? new Date()) },
  ]);
}
