import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, computed, inject, signal } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { LayerTitleDirective } from '#ui/layer/layer-title-directive.ts';
import { SlStepIndicatorComponent } from '#ui/steps/sl-step-indicator-component.ts';
import { FtueVideoComponent } from './ftue-video-component.ts';
import { WelcomeMessages } from './welcome-messages.ts';
import type { TourStep } from './welcome-steps.ts';

export interface DialogWelcomeData {
  readonly heading: string | undefined;
  readonly steps: readonly TourStep[];
}

/** A short tour in steps, which people can go through at their own pace or skip. */
@Component({
  selector: 'sl-dialog-welcome',
  imports: [
    FtueVideoComponent,
    LayerTitleDirective,
    SlBtnComponent,
    SlIconComponent,
    SlStepIndicatorComponent,
  ],
  templateUrl: './dialog-welcome-component.html',
  styleUrl: './dialog-welcome-component.css',
})
export class DialogWelcomeComponent {
  private readonly layer = inject<DialogRef>(DialogRef);

  protected readonly messages = WelcomeMessages;
  protected readonly data = inject<DialogWelcomeData>(DIALOG_DATA);
  protected readonly active = signal(0);
  protected readonly step = computed(() => this.data.steps[this.active()]!);
  protected readonly isLast = computed(() => this.active() === this.data.steps.length - 1);

  protected next(): void {
    if (this.isLast()) this.done();
    else this.active.update(active => active + 1);
  }

  protected done(): void {
    this.layer.close();
  }
}
