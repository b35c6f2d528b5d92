import {
  Component,
  Injector,
  afterNextRender,
  booleanAttribute,
  inject,
  input,
  output,
} from '@angular/core';
import { TRACK_EVENT } from './track-event.ts';

/** Scanners leave less time between two keys, people more. */
const SCAN_PAUSE = 50;

/** Two taps within this time and distance are a double tap. */
const DOUBLE_TAP = { milliseconds: 400, pixels: 20 };

let lastPress: { readonly event: PointerEvent; readonly control: EventTarget | null } | undefined;

/** Browsers count the presses of a mouse, but not those of a finger. */
function isDoublePress(event: PointerEvent): boolean {
  if (event.pointerType !== 'touch' || !lastPress) return event.detail > 1;
  const { clientX, clientY, timeStamp } = lastPress.event;
  const distance = Math.hypot(event.clientX - clientX, event.clientY - clientY);
  return event.timeStamp - timeStamp < DOUBLE_TAP.milliseconds && distance < DOUBLE_TAP.pixels;
}

/** The first half of a double press may have put another control in its place, which was not meant. */
function isMeantForAnother(event: PointerEvent): boolean {
  if (isDoublePress(event) && lastPress?.control !== event.currentTarget) return true;
  lastPress = { event, control: event.currentTarget };
  return false;
}

/**
 * What all buttons of the kit have in common, on the native element: it takes no press while it is
 * disabled or loading, tells analytics, and answers the finger.
 *
 * With the class "button" it also looks like one. Use it so where `sl-btn` can't stand, for router links
 * and menus: `<a slPress class="button outlined small" routerLink="/people">`.
 */
@Component({
  selector: 'button[slPress], a[slPress]',
  template: '<ng-content />',
  styleUrl: './sl-press-component.css',
  host: {
    '[attr.disabled]': 'disabled() ? "" : null',
    // Keeps the focus, unlike `disabled`.
    '[attr.aria-disabled]': 'loading() || null',
    '[attr.data-test]': 'slPress() || null',
    '(click)': 'press($event)',
    '(keydown)': 'leaveScans($event)',
  },
})
export class SlPressComponent {
  private readonly injector = inject(Injector);
  private readonly trackEvent = inject(TRACK_EVENT);

  /** Names the control for analytics and tests. */
  readonly slPress = input<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });

  readonly pressed = output();

  private isAnswered = true;
  private typedAt = -Infinity;

  protected press(event: Event): void {
    const isForAnother = isMeantForAnother(event as PointerEvent);
    // A second press that waited while the page was busy was meant for what stood there before.
    if (isForAnother || this.disabled() || this.loading() || !this.isAnswered) {
      event.preventDefault();
      event.stopImmediatePropagation();
      return;
    }
    this.isAnswered = false;
    afterNextRender({ read: () => (this.isAnswered = true) }, { injector: this.injector });

    const id = this.slPress();
    if (id) this.trackEvent(id);
    this.pressed.emit();
  }

  /** A scanner types its code and ends with Enter, which is not meant for the button that has the focus. */
  protected leaveScans(event: Event): void {
    const { key, timeStamp } = event as KeyboardEvent;
    if (key === 'Enter' && timeStamp - this.typedAt < SCAN_PAUSE) event.preventDefault();
    if (key.length === 1) this.typedAt = timeStamp;
  }
}
