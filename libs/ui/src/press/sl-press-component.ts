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

/** The longest pause between two keys of a scanner, in milliseconds. People type more slowly. */
const SCAN_PAUSE = 50;

/** Two taps within this time and distance count as a double tap. */
const DOUBLE_TAP = { milliseconds: 400, pixels: 20 };

let lastPress: { readonly event: PointerEvent; readonly control: EventTarget | null } | undefined;

/** Browsers count successive presses of a mouse, but not of a finger. */
function isDoublePress(event: PointerEvent): boolean {
  if (event.pointerType !== 'touch' || !lastPress) return event.detail > 1;
  const { clientX, clientY, timeStamp } = lastPress.event;
  const distance = Math.hypot(event.clientX - clientX, event.clientY - clientY);
  return event.timeStamp - timeStamp < DOUBLE_TAP.milliseconds && distance < DOUBLE_TAP.pixels;
}

/**
 * Whether this is the second half of a double press whose first half replaced another control at
 * this position. The user didn't mean this one.
 */
function isMeantForAnother(event: PointerEvent): boolean {
  if (isDoublePress(event) && lastPress?.control !== event.currentTarget) return true;
  lastPress = { event, control: event.currentTarget };
  return false;
}

/**
 * The common behavior of all buttons, on the native element: it ignores presses while it is
 * disabled or loading, reports them to analytics, and shows a press effect. With the class "button"
 * it also has the look of one. Use it where `sl-btn` can't be used, for router links and menus: `<a
 * slPress class="button outlined small" routerLink="/people">`.
 */
@Component({
  selector: 'button[slPress], a[slPress]',
  template: '<ng-content />',
  styleUrl: './sl-press-component.css',
  host: {
    '[attr.disabled]': 'disabled() ? "" : null',
    // Unlike `disabled`, this keeps the focus.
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
    // A second press that was delayed while the page was busy was meant for the control that was
    // here before.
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

  /** A scanner types its code followed by Enter, which must not press the focused button. */
  protected leaveScans(event: Event): void {
    const { key, timeStamp } = event as KeyboardEvent;
    if (key === 'Enter' && timeStamp - this.typedAt < SCAN_PAUSE) event.preventDefault();
    if (key.length === 1) this.typedAt = timeStamp;
  }
}
