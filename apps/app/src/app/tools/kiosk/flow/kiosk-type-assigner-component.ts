import {
  Component,
  DOCUMENT,
  DestroyRef,
  type ElementRef,
  afterRenderEffect,
  computed,
  debounced,
  effect,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { readScannedId } from '#app/shared/qr-code/qr-code-payload.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SECOND, injectNow } from '#ui/time/inject-now.ts';
import { KioskMessages } from '../kiosk-messages.ts';
import { KioskService } from '../kiosk-service.ts';
import type { KioskType } from './kiosk-flow-config.ts';

const SHORTEST_ID = 3;
/** Clears abandoned text after this time, since it would spoil the next scan. */
const FORGETS_TEXT_AFTER = 15 * SECOND;
/** No scanner takes as long as this for an ID. */
const LONGEST_SCAN = SECOND;
/** No scanner pauses for as long as this within an ID, but people do. */
const TYPING_PAUSE = 200;

/** The field for the ID. It receives a scanner's keys wherever the focus is. */
@Component({
  selector: 'sl-kiosk-type-assigner',
  imports: [SlBtnComponent, SlIconComponent],
  template: `
    <h1>{{ messages.SCAN_TITLE }}</h1>
    <p class="lead">{{ messages.SCAN_HINT }}</p>
    <form (submit)="$event.preventDefault()">
      <label>
        <span>{{ messages.ID_LABEL }}</span>
        <sl-icon iconName="sl-scanner" />
        <input
          #field
          id="kiosk-id-scan-text-field"
          inputmode="numeric"
          autocomplete="off"
          (input)="setText(field.value)"
        />
      </label>
      <sl-btn
        id="kiosk-id-scan-submit"
        size="kiosk"
        wide
        [disabled]="isTooShort()"
        (pressed)="submit()"
        >{{ messages.ENTER }}</sl-btn
      >
    </form>
    <h2>{{ cardTitle() }}</h2>
    <ul class="tiles">
      @for (type of types(); track type.key) {
        <li class="tile">
          <sl-icon [iconName]="type.icon || 'hallpass'" [iconColor]="type.color" />
          {{ type.name }}
        </li>
      }
    </ul>
  `,
  styleUrls: ['../kiosk-card.css', './kiosk-type-assigner-component.css'],
})
export class KioskTypeAssignerComponent {
  readonly types = input.required<readonly KioskType[]>();
  readonly cardTitle = input.required<string>();
  readonly isShown = input(true);
  readonly scanned = output<string>();
  /** Emits every second while somebody is typing by hand. */
  readonly typed = output();

  private readonly document = inject(DOCUMENT);
  private readonly kiosk = inject(KioskService);
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  protected readonly messages = KioskMessages;
  protected readonly text = signal('');
  private typedAt = 0;
  private readonly now = injectNow();
  private readonly settledText = debounced(this.text, TYPING_PAUSE);
  /** Whether somebody is typing by hand, who needs to see the field. */
  readonly isTyping = computed(() => !!this.text() && !!this.settledText.value());
  protected readonly isTooShort = computed(() => this.text().length < SHORTEST_ID);

  constructor() {
    // Captures the event, so that a scanner's Return key never presses the previous student's
    // button.
    const listener = (event: KeyboardEvent) => this.onKey(event);
    const listening = new AbortController();
    const options = { capture: true, signal: listening.signal };
    this.document.addEventListener('keydown', listener, options);
    // The field can lose the focus between the two events, when a result appears during a scan.
    this.document.addEventListener('keypress', listener, options);
    inject(DestroyRef).onDestroy(() => listening.abort());

    effect(() => {
      if (this.text() && +this.now() - this.typedAt >= FORGETS_TEXT_AFTER) this.write('');
    });
    effect(() => {
      // A message about the student before may appear after the first keys.
      this.now();
      if (this.isTyping()) this.typed.emit();
    });
    afterRenderEffect(() => {
      this.now();
      // Dialogs, the menu and users who move with the Tab key keep the focus.
      const isTaken = this.document.activeElement?.matches(
        '.cdk-overlay-container *, header :focus-visible',
      );
      if (this.isShown() && !isTaken) this.field().nativeElement.focus({ preventScroll: true });
    });
  }

  protected submit(): void {
    const typed = this.field().nativeElement.value.trim();
    const id = readScannedId(typed) ?? typed;
    this.write('');
    if (id.length >= SHORTEST_ID) this.scanned.emit(id);
  }

  private onKey(event: KeyboardEvent): void {
    const { key, target, ctrlKey, metaKey } = event;
    if (this.kiosk.isAskingForPin() || ctrlKey || metaKey) return;
    const field = this.field().nativeElement;
    // Once the field is hidden, it keeps the focus for a moment, but receives no more keys.
    const isTyped = target === field && this.isShown();
    // Some scanners press Return twice. The second one must not press the focused button.
    if (key === 'Enter' && (field.value || Date.now() - this.typedAt < LONGEST_SCAN)) {
      this.submit();
    } else if (key.length === 1 && !isTyped && (field.value || key !== ' ')) {
      this.kiosk.scanStarted.next();
      this.write(field.value + key);
    } else if (key === 'Backspace' && !isTyped) {
      this.write(field.value.slice(0, -1));
    } else {
      return;
    }
    event.preventDefault();
    event.stopPropagation();
  }

  private write(text: string): void {
    this.field().nativeElement.value = text;
    this.setText(text);
  }

  protected setText(text: string): void {
    this.text.set(text);
    this.typedAt = Date.now();
  }
}
