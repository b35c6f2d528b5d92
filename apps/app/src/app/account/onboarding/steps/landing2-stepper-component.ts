import { NgComponentOutlet } from '@angular/common';
import {
  Component,
  DestroyRef,
  type ElementRef,
  afterRenderEffect,
  computed,
  effect,
  inject,
  input,
  numberAttribute,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { fromEvent, merge } from 'rxjs';
import { SlStepIndicatorComponent } from '#ui/steps/sl-step-indicator-component.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { AlreadyMemberComponent } from './already-member-component.ts';
import { keptSignUp } from '../kept-sign-up.ts';
import { Landing2Service } from '../landing2-service.ts';
import { type OnboardingStep, stepsFor } from './onboarding-step.ts';

/**
 * Shows the steps of the flow that its route names. The URL contains the number of the step, so
 * that the browser's buttons work too.
 */
@Component({
  selector: 'sl-landing2-stepper',
  imports: [AlreadyMemberComponent, NgComponentOutlet, SlStepIndicatorComponent],
  template: `
    @if (isMember()) {
      <sl-already-member />
    } @else {
      <div #page tabindex="-1"><ng-container [ngComponentOutlet]="activeStep().component" /></div>
      <sl-step-indicator
        allowStepClickNavigation
        disableForwardDotNavigation
        [stepCount]="shownSteps().length"
        [activeStep]="step()"
        (activeStepChange)="goTo($event)"
      />
    }
  `,
  styles: `
    div {
      outline: none;
    }
    sl-step-indicator {
      margin-top: 1.5rem;
    }
  `,
})
export class Landing2StepperComponent {
  private readonly landing = inject(Landing2Service);
  private readonly personHash = inject(AuthInfoService).authPersonHash;
  private readonly router = inject(Router);

  /** Set by the route. */
  readonly steps = input.required<readonly OnboardingStep[]>();
  /** Set by the query. */
  readonly step = input(0, { transform: (value: unknown) => numberAttribute(value, 0) });

  protected readonly shownSteps = computed(() => stepsFor(this.steps(), this.landing));
  protected readonly activeStep = computed(() => this.shownSteps()[this.step()]!);
  /**
   * True if a signed-in user opened the flow by mistake, or has just become a member in the last
   * step.
   */
  protected readonly isMember = computed(
    () => !!this.personHash() && this.step() < this.shownSteps().length - 1,
  );

  private readonly page = viewChild<ElementRef<HTMLElement>>('page');

  constructor() {
    const keep = () => keptSignUp.write(this.landing.data());
    effect(keep);
    // On a slow device, the effect runs too late for what is typed right before a reload.
    merge(fromEvent(window, 'beforeunload'), fromEvent(window, 'pagehide'))
      .pipe(takeUntilDestroyed())
      .subscribe(keep);
    inject(DestroyRef).onDestroy(() => keptSignUp.clear());
    // The pressed button has disappeared, so move the focus to the step. The step may move it on to
    // its first field.
    afterRenderEffect(() => {
      this.activeStep();
      const page = this.page()?.nativeElement;
      if (!page?.contains(document.activeElement)) page?.focus({ preventScroll: true });
      scrollTo(0, 0);
    });
  }

  nextStep(): Promise<boolean> {
    return this.goTo(this.step() + 1);
  }

  previousStep(): Promise<boolean> {
    return this.goTo(this.step() - 1);
  }

  protected goTo(step: number): Promise<boolean> {
    return this.router.navigate([], { queryParams: { step } });
  }
}
