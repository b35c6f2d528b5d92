/*
 * Lets the user pick a new position for an item and hands it back to the opener without saving
 * anything. The opener passes the current position as dialog data, which is kept unchanged for
 * comparison while the picker writes to a signal of its own. The buttons are computed from that
 * signal, so the result of Save follows the picker.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, computed, inject, signal } from '@angular/core';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import type { DateTimeOffset } from '#ui/date/date-time-offset.ts';
import { SlDateTimeOffsetPickerComponent } from '#ui/date/sl-date-time-offset-picker-component.ts';
import { type DialogAction, DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { ProgramsMessages } from './programs-messages.ts';

/**
 * Changes the time at which an item of a program is published. Closes with the new position, or
 * with false.
 */
@Component({
  selector: 'sl-move-program-content-dialog',
  imports: [DialogFrameComponent, SlDateTimeOffsetPickerComponent],
  template: `
    <sl-dialog-frame [heading]="heading" [actions]="actions()" [closeIconResult]="false">
      <sl-date-time-offset-picker [(value)]="position" />
    </sl-dialog-frame>
  `,
})
export class SlMoveProgramContentDialogComponent {
  private readonly initial = inject<DateTimeOffset>(DIALOG_DATA);
  protected readonly heading = ProgramsMessages.MOVE;
  protected readonly position = signal<DateTimeOffset | null>(this.initial);
  /**
   * Compares by content, so picking another time and then going back to the first one disables
   * Save again. A cleared picker disables it too.
   */
  private readonly isInitDifferent = computed(() => {
    const position = this.position();
    return !!position && !isDeepEqual(position, this.initial);
  });
  protected readonly actions = computed<DialogAction<DateTimeOffset | false>[]>(() => [
    { label: ProgramsMessages.CANCEL, variant: 'text', result: false },
    {
      label: ProgramsMessages.SAVE,
      result: this.position() ?? false,
      disabled: !this.isInitDifferent(),
    },
  ]);
}
