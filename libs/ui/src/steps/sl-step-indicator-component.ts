/*
 * Renders the steps as a row of small buttons and keeps the current one in `activeStep`. A click
 * sets that model directly, without a further check, so `canGoTo` has to disable the dots that
 * must not be used.
 */
import { Component, booleanAttribute, computed, input, model } from '@angular/core';

const StepIndicatorMessages = { STEP: 'Step' } as const;

/** Shows a dot for each step. The dots are filled up to the current one. */
@Component({
  selector: 'sl-step-indicator',
  template: `
    @for (step of steps(); track step) {
      <button
        type="button"
        [class.sl-active]="step === activeStep()"
        [class.sl-complete]="step < activeStep()"
        [disabled]="!canGoTo(step)"
        [attr.aria-label]="messages.STEP + ' ' + (step + 1)"
        [attr.aria-current]="step === activeStep() ? 'step' : null"
        (click)="activeStep.set(step)"
      ></button>
    }
  `,
  styleUrl: './sl-step-indicator-component.css',
  host: { role: 'group' },
})
export class SlStepIndicatorComponent {
  readonly stepCount = input(0);
  /** Counted from 0. */
  readonly activeStep = model(0);
  readonly allowStepClickNavigation = input(false, { transform: booleanAttribute });
  readonly disableForwardDotNavigation = input(false, { transform: booleanAttribute });

  protected readonly messages = StepIndicatorMessages;
  /**
   * With 3 steps this is [0, 1, 2]. The spoken label adds 1, so the first dot is "Step 1".
   */
  protected readonly steps = computed(() => Array.from({ length: this.stepCount() }, (_, i) => i));

  /**
   * Without `allowStepClickNavigation` no dot can be clicked. With it,
   * `disableForwardDotNavigation` still blocks later steps: if step 2 of 5 is active, the dots 0
   * to 2 work, but 3 and 4 do not.
   */
  protected canGoTo(step: number): boolean {
    const isForward = step > this.activeStep();
    return this.allowStepClickNavigation() && !(isForward && this.disableForwardDotNavigation());
  }
}
