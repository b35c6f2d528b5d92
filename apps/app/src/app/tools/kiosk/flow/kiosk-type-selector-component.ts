/*
 * Shows offers as tiles in one of two modes. In the setup, the tiles are what the search finds,
 * presses add or remove offers, and the selection outlives a change of filter or search. For a
 * student, the search gets no choices, all types are shown, and a press replaces the choice. Both
 * modes submit the chosen list through formSubmit, but only the student's step returns by itself,
 * after a countdown that depends on the presses.
 */
import {
  Component,
  booleanAttribute,
  computed,
  effect,
  input,
  output,
  signal,
} from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlChoiceSearchComponent } from '#ui/choice-search/sl-choice-search-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { injectSecondsLeft } from '../inject-seconds-left.ts';
import { KioskMessages } from '../kiosk-messages.ts';
import type { KioskType } from './kiosk-flow-config.ts';

/**
 * Staff choose several offers during the setup. A student chooses one, and the step goes `back` if
 * they press nothing for a while.
 */
@Component({
  selector: 'sl-kiosk-type-selector',
  imports: [SlBtnComponent, SlChoiceSearchComponent, SlIconComponent],
  template: `
    @if (subTitle()) {
      <p class="lead">{{ subTitle() }}</p>
    }
    <h1>{{ heading() }}</h1>
    <ng-content />
    <sl-choice-search [choices]="isSingle() ? [] : types()" #search />
    @let shown = isSingle() ? types() : search.found();
    <div class="tiles">
      @for (type of shown; track type.key) {
        @let isSelected = isChosen(type);
        <button
          type="button"
          class="tile"
          [attr.aria-pressed]="isSelected"
          [attr.data-analytics]="isSingle() ? 'kiosk-type-student-select' : 'kiosk-type-setup'"
          (click)="toggle(type)"
        >
          <sl-icon [iconName]="type.icon || 'hallpass'" [iconColor]="type.color" />
          {{ type.name }}
          @if (isSelected || !isSingle()) {
            <span class="box">
              @if (isSelected) {
                <sl-icon iconName="check" />
              }
            </span>
          }
        </button>
      }
    </div>
    <footer>
      @if (countHidden(shown); as count) {
        <p role="status">{{ messages.SELECTED_HIDDEN(chosen().length, count) }}</p>
      }
      <sl-btn variant="outlined" size="kiosk" wide (pressed)="back.emit()">{{
        messages.BACK
      }}</sl-btn>
      <sl-btn
        size="kiosk"
        wide
        [disabled]="disableSubmit() || !chosen().length"
        (pressed)="formSubmit.emit(chosen())"
        >{{ submitLabel() }}</sl-btn
      >
    </footer>
  `,
  // Key presses count too, since the Tab key reaches the header before the tiles.
  host: { '(document:pointerdown)': 'countPress()', '(document:keydown)': 'countPress()' },
  styleUrl: '../kiosk-card.css',
  styles: `
    footer p {
      flex-basis: 100%;
    }
    /* Above each other, the buttons would cover a row of tiles. */
    @media (width < 600px) {
      footer sl-btn {
        flex-basis: max-content;
      }
    }
    .tile[aria-pressed='true'] {
      border-color: var(--sl-color-primary);
      background: var(--sl-bg-selected);
    }
    .box {
      position: absolute;
      top: 0.5rem;
      right: 0.5rem;
      display: grid;
      place-content: center;
      width: 1.75rem;
      height: 1.75rem;
      border: 2px solid var(--sl-text-muted);
      border-radius: var(--sl-radius-small);
    }
    /* On a phone on its side, the buttons are beside the tiles, which they would cover otherwise. */
    @media (width >= 600px) and (height < 480px) {
      :host {
        --tile-width: 8rem;
        gap: 0.75rem;
        padding: 1rem 17.25rem 1rem 1rem;
      }
      footer {
        position: fixed;
        right: 2.75rem;
        bottom: 2.75rem;
        flex-direction: column;
        width: 15rem;
        padding: 0;
      }
      footer > * {
        flex: none;
      }
    }
  `,
})
export class KioskTypeSelectorComponent {
  readonly heading = input.required<string>();
  readonly subTitle = input('');
  readonly types = input.required<readonly KioskType[]>();
  /**
   * The transform lets a template write the bare attribute, which arrives as an empty string and
   * counts as true.
   */
  readonly isSingle = input(false, { transform: booleanAttribute });
  readonly submitLabel = input.required<string>();
  /**
   * Also holds off the automatic return, so the step does not go back while the parent blocks the
   * button.
   */
  readonly disableSubmit = input(false);
  readonly formSubmit = output<readonly KioskType[]>();
  readonly back = output();

  protected readonly messages = KioskMessages;
  /** Also contains types that a filter or the search hides at the moment. */
  private readonly selection = signal<readonly KioskType[]>([]);
  /** A student's choice ends when the kiosk no longer offers it. */
  protected readonly chosen = computed(() =>
    this.isSingle() ? this.types().filter(type => this.isChosen(type)) : this.selection(),
  );

  /**
   * The number itself has no meaning. It only has to differ after each press, so that the
   * countdown notices a change.
   */
  private readonly presses = signal(0);
  private readonly secondsLeft = injectSecondsLeft(() => [this.presses(), this.disableSubmit()]);

  constructor() {
    // Otherwise the next student could choose something in this student's name.
    effect(() => {
      // Staff are never sent back, however long their setup takes. Once submitting is allowed
      // again, the effect runs anew, since it reads that input.
      if (this.isSingle() && !this.disableSubmit() && !this.secondsLeft()) this.back.emit();
    });
  }

  protected countPress(): void {
    // Bound to the whole document, so presses outside the tiles count as a sign of presence as
    // well.
    this.presses.update(count => count + 1);
  }

  /**
   * Counts the chosen types that have no tile now. With A, B and C chosen and A and D shown, the
   * result is 2. At 0 the template leaves out the message, since its condition is then false.
   */
  protected countHidden(shown: readonly KioskType[]): number {
    const keys = new Set(shown.map(({ key }) => key));
    return this.chosen().filter(({ key }) => !keys.has(key)).length;
  }

  /**
   * Compares keys and not objects, because a new load creates new objects for the same offers. A
   * tile therefore stays chosen after a reload.
   */
  protected isChosen({ key }: KioskType): boolean {
    return this.selection().some(chosen => chosen.key === key);
  }

  protected toggle(type: KioskType): void {
    // Returns a new array each time, since a signal ignores a value that is the same object. With
    // a single choice, pressing the chosen tile again keeps it chosen. Otherwise a second press
    // removes the type, and new ones go to the end, so the list is in the order of the presses.
    this.selection.update(chosen => {
      if (this.isSingle()) return [type];
      return this.isChosen(type) ? chosen.filter(({ key }) => key !== type.key) : [...chosen, type];
    });
  }
}
