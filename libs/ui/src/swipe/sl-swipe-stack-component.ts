import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  type TemplateRef,
  booleanAttribute,
  computed,
  input,
  model,
  output,
  signal,
} from '@angular/core';

/**
 * The largest movement that still counts as a press, and the smallest one that counts as a swipe,
 * in pixels.
 */
const PRESS = 8;
const SWIPE = 64;

/** A stack of cards. A swipe or an arrow key moves to the next or the previous card. */
@Component({
  selector: 'sl-swipe-stack',
  imports: [NgTemplateOutlet],
  template: `
    @for (index of layers(); track index) {
      <div
        class="card"
        [class.top]="$first"
        [class.dragged]="$first && drag()"
        [style.--depth]="$index"
        [style.--drag.px]="$first ? drag() : 0"
        [style.--tilt.deg]="$first ? drag() / 24 : 0"
        [inert]="!$first"
        animate.enter="enter"
        animate.leave="leave"
      >
        <ng-container
          [ngTemplateOutlet]="card()"
          [ngTemplateOutletContext]="{ $implicit: index }"
        />
      </div>
    }
  `,
  styleUrl: './sl-swipe-stack-component.css',
  host: {
    tabindex: '0',
    role: 'group',
    '[class.swipe-stack-begin]': 'isAtBegin()',
    '[class.swipe-stack-end]': 'isAtEnd()',
    '(pointerdown)': 'start($event)',
    '(pointermove)': 'move($event)',
    '(pointerup)': 'release()',
    '(pointercancel)': 'drag.set(0)',
    '(click)': 'tap($event)',
    '(keydown.arrowRight)': 'go(1)',
    '(keydown.arrowLeft)': 'go(-1)',
  },
})
export class SlSwipeStackComponent {
  /** Renders the card with this index. */
  readonly card = input.required<TemplateRef<{ $implicit: number }>>();
  readonly stackSize = input.required<number>();
  readonly stackIndex = model(0);
  /** Continues with the first card after the last one. */
  readonly cyclic = input(false, { transform: booleanAttribute });

  /**
   * Emits when the card is pressed, except on elements with the class `sl-cancel-swipe-stack-tap`.
   */
  readonly swipeStackTap = output();

  /**
   * If the stack shrinks or has fewer cards than expected, the index can lie beyond the last card.
   */
  private readonly top = computed(() =>
    Math.max(0, Math.min(this.stackIndex(), this.stackSize() - 1)),
  );
  protected readonly isAtBegin = computed(() => !this.cyclic() && this.top() <= 0);
  protected readonly isAtEnd = computed(() => !this.cyclic() && this.top() >= this.stackSize() - 1);
  /** The top card and the two cards below it. */
  protected readonly layers = computed(() => {
    const [index, size] = [this.top(), this.stackSize()];
    const layers = [index, index + 1, index + 2];
    return this.cyclic()
      ? layers.slice(0, size).map(layer => layer % size)
      : layers.filter(layer => layer < size);
  });

  protected readonly drag = signal(0);
  private startX = 0;
  private isSwipe = false;

  protected start(event: PointerEvent): void {
    this.startX = event.clientX;
    this.isSwipe = false;
  }

  protected move(event: PointerEvent): void {
    if (!event.buttons) return;
    const distance = event.clientX - this.startX;
    if (!this.isSwipe) {
      if (Math.abs(distance) < PRESS) return;
      this.isSwipe = true;
      (event.currentTarget as Element).setPointerCapture(event.pointerId);
    }
    const isLast = distance < 0 ? this.isAtEnd() : this.isAtBegin();
    this.drag.set(isLast ? distance / 4 : distance);
  }

  protected release(): void {
    const distance = this.drag();
    this.drag.set(0);
    if (Math.abs(distance) > SWIPE) this.go(distance < 0 ? 1 : -1);
  }

  protected go(step: 1 | -1): void {
    if (step > 0 ? this.isAtEnd() : this.isAtBegin()) return;
    const size = this.stackSize();
    this.stackIndex.set((this.top() + step + size) % size);
  }

  protected tap({ target }: Event): void {
    const isCancelled = (target as Element).closest('.sl-cancel-swipe-stack-tap');
    if (!this.isSwipe && !isCancelled) this.swipeStackTap.emit();
  }
}
