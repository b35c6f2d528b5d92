/*
 * Shows one summary card at a time and reports back through two outputs. The timer of a pass
 * follows a clock signal, while a separate countdown decides when the card emits done. Each new
 * summary also moves the focus to the card's first button.
 */
import {
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  effect,
  inject,
  input,
  output,
} from '@angular/core';
import { injectPassTime } from '#app/school/hall-pass/inject-pass-time.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { injectSecondsLeft } from '../inject-seconds-left.ts';
import { KioskMessages } from '../kiosk-messages.ts';
import type { KioskSummary } from './kiosk-flow-config.ts';
import { kioskHallPassTimer } from './kiosk-hall-pass-timer.ts';
import { KioskPhotoComponent } from './kiosk-photo-component.ts';

/** Shows the result of a student's visit. */
@Component({
  selector: 'sl-kiosk-summary',
  imports: [KioskPhotoComponent, SlBtnComponent, SlIconComponent, SlTagComponent],
  templateUrl: './kiosk-summary-component.html',
  styleUrl: '../kiosk-card.css',
  styles: `
    :host {
      padding-inline: max(1.25rem, 50% - 18rem);
    }
    h1,
    h2 {
      display: flex;
      align-items: center;
      gap: 0.75rem;
    }
    h1 sl-icon {
      --sl-icon-size: 1em;
    }
    section {
      --photo-size: 9rem;
      display: grid;
      gap: 1.25rem;
      padding: 1.5rem;
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-sunken);
    }
    dl {
      display: grid;
      grid-template-columns: auto 1fr;
      gap: 1rem;
      margin: 0;
      font: var(--sl-type-body-md);
    }
    dt {
      color: var(--sl-text-muted);
    }
    dd {
      margin: 0;
      font-weight: 700;
      font-variant-numeric: tabular-nums;
      text-align: right;
    }
    .lead {
      text-align: center;
    }
    @media (width < 320px) {
      h2 {
        flex-wrap: wrap;
      }
      dl {
        grid-template-columns: minmax(0, 1fr);
        gap: 0.25rem;
      }
      dd {
        margin-bottom: 0.5rem;
        text-align: start;
      }
    }
  `,
})
export class KioskSummaryComponent {
  readonly summary = input.required<KioskSummary>();
  readonly isBusy = input(false);
  readonly act = output();
  readonly done = output();

  private readonly now = injectPassTime();

  protected readonly messages = KioskMessages;
  /**
   * Undefined for a card without a pass or a pass without an expiry. Reading the clock makes it
   * count on by itself.
   */
  protected readonly timer = computed(() => {
    const expire = this.summary().pass?.expire;
    return expire && kioskHallPassTimer(expire, this.now());
  });
  protected readonly secondsLeft = injectSecondsLeft(() => [this.summary(), this.isBusy()]);

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Reads the summary only to run again for each new one; otherwise the focus would be set just
    // once. It waits for the render because the button has to be in the page first, and a card
    // without a button is left alone.
    afterRenderEffect(() => {
      this.summary();
      element.querySelector('button')?.focus();
    });
    effect(() => {
      // An action that is still running holds the card open, so that its outcome is not lost.
      // Cards that stay open never emit done from here, whatever the countdown says.
      if (!this.summary().staysOpen && !this.isBusy() && !this.secondsLeft()) this.done.emit();
    });
  }
}
