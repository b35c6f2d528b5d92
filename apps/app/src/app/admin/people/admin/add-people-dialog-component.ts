/*
 * Shows two buttons and closes the dialog with the choice of the pressed one. The dialog doesn't
 * navigate itself: whoever opened it receives the choice and decides what follows.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { AdminPeopleMessages } from './admin-people-messages.ts';

/**
 * The result of the dialog. The opener compares these values to pick a link, so a new choice needs
 * a branch there too.
 */
export type AddPeopleChoice = 'single' | 'multiple';

/** Asks whether to add one person or a list of people. */
@Component({
  selector: 'sl-add-people-dialog',
  imports: [DialogFrameComponent, SlBtnComponent],
  template: `
    <sl-dialog-frame [heading]="messages.ADD_PEOPLE">
      <sl-btn wide variant="outlined" icon="sl-person" (pressed)="layer.close('single')">
        {{ messages.ADD_PERSON }}
      </sl-btn>
      <sl-btn wide variant="outlined" icon="sl-import" (pressed)="layer.close('multiple')">
        {{ messages.ADD_MULTIPLE }}
      </sl-btn>
    </sl-dialog-frame>
  `,
  styles: `
    sl-btn {
      margin-top: 0.5rem;
    }
  `,
})
export class AddPeopleDialogComponent {
  /**
   * The template closes the dialog through this reference, and the value passed to `close` becomes
   * its result.
   */
  protected readonly layer = inject<DialogRef<AddPeopleChoice>>(DialogRef);
  protected readonly messages = AdminPeopleMessages;
}
