/*
 * Draws a sample card from its two inputs and turns it over at the press of a button. The front
 * has a running clock, the card body and a slanted mark across it, while the back has the hotline
 * text and uses neither input. Just one side exists at a time, so the other is built anew after
 * each turn. Nothing is loaded or saved here, and a change of an input shows up at once.
 */
import { Component, input, signal } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectNow } from '#ui/time/inject-now.ts';
import { ViewIdBodyComponent } from '../card/view-id-body-component.ts';
import { ViewIdMessages } from '../card/view-id-messages.ts';
import { CrisisResourceMessages } from '../crisis/crisis-resource-messages.ts';
import { SuicidePreventionHotlineBodyComponent } from '../crisis/suicide-prevention-hotline-body-component.ts';
import type { StudentIdData } from '../student-id-data.ts';
import { type ViewIdSettings, clockScale } from '../view-id-settings.ts';
import { IdSettingsMessages } from './id-settings-messages.ts';

/** Both sides of a sample card with the current settings. */
@Component({
  selector: 'sl-id-settings-preview',
  imports: [SlBtnComponent, SuicidePreventionHotlineBodyComponent, ViewIdBodyComponent],
  template: `
    <sl-btn variant="outlined" icon="sl-flip" (pressed)="isFront.set(!isFront())">
      {{ isFront() ? front.FLIP : back.LABEL_FLIP }}
    </sl-btn>
    <div class="frame">
      @if (isFront()) {
        <p class="clock" [style.zoom]="clockScale(idSettings())">
          {{ now().toTimeString().slice(0, 8) }}
        </p>
        <sl-view-id-body
          previewMode
          readonly
          [template]="idSettings().idCardLayout"
          [studentData]="studentData()"
          [settings]="idSettings()"
        />
        <span class="mark" aria-hidden="true" [attr.data-text]="sampleMark"></span>
      } @else {
        <p class="header-md">{{ back.MODAL_TITLE }}</p>
        <sl-suicide-prevention-hotline-body />
      }
    </div>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: 0.75rem;
    }
    .frame {
      position: relative;
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 0.75rem;
      width: 100%;
      max-width: 23rem;
      padding: 1rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-sheet);
      overflow: hidden;
    }
    p {
      text-align: center;
    }
    .clock {
      font: 700 1.5rem/1.15 var(--sl-font);
      font-variant-numeric: tabular-nums;
    }
    .mark::before {
      content: attr(data-text);
      position: absolute;
      inset: 0;
      display: grid;
      place-content: center;
      rotate: -40deg;
      color: rgb(150 150 150 / 35%);
      font: 800 4.5rem/1 var(--sl-font);
      text-transform: uppercase;
    }
  `,
})
export class IdSettingsPreviewComponent {
  /**
   * Both inputs are required, and Angular throws if one is read before the parent has set it. Read
   * them in the template or in a computed, not in the constructor.
   */
  readonly studentData = input.required<StudentIdData>();
  readonly idSettings = input.required<ViewIdSettings>();

  protected readonly front = ViewIdMessages;
  protected readonly back = CrisisResourceMessages;
  /**
   * Reaches the page through the data-text attribute, which the style prints with attr(). The mark
   * is therefore not text content, and it is hidden from screen readers.
   */
  protected readonly sampleMark = IdSettingsMessages.SAMPLE;
  /**
   * A template sees only members of its class, so the imported function needs a field here, as do
   * the message objects above.
   */
  protected readonly clockScale = clockScale;
  protected readonly isFront = signal(true);
  /**
   * The template keeps the first eight characters of toTimeString, so "14:05:09 GMT+0200" becomes
   * "14:05:09".
   */
  protected readonly now = injectNow();
}
