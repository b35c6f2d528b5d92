/*
 * Fills the shared dialog frame from the injected data and offers a single button. In the template
 * the pipe applies after `??`, so a given color name and the default are both converted.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { AppColorPipe } from '../color/app-color-pipe.ts';
import { type DialogAction, DialogFrameComponent } from './dialog-frame-component.ts';
import { DialogMessages } from './dialog-messages.ts';

interface IconAlertDialogData {
  readonly title?: string;
  readonly text?: string;
  readonly 'sl-icon'?: string;
  /** The name of a color. Defaults to red. */
  readonly 'icon-color'?: string;
}

/** Shows an error with a large icon. */
@Component({
  selector: 'sl-icon-alert-dialog',
  imports: [AppColorPipe, DialogFrameComponent],
  template: `
    <sl-dialog-frame
      centered
      [icon]="data['sl-icon']"
      [iconColor]="data['icon-color'] ?? 'error' | appColor"
      [heading]="data.title"
      [message]="data.text"
      [actions]="actions"
    />
  `,
})
export class IconAlertDialogComponent {
  protected readonly data = inject<IconAlertDialogData>(DIALOG_DATA);
  /**
   * Has neither `run` nor `result`, so the frame closes the dialog with undefined.
   */
  protected readonly actions: DialogAction[] = [{ label: DialogMessages.OKAY }];
}
