import {
  Component,
  DestroyRef,
  ElementRef,
  afterEveryRender,
  afterNextRender,
  afterRenderEffect,
  computed,
  inject,
  input,
  model,
  output,
  signal,
} from '@angular/core';

/** Shows one of its elements at a time. A swipe or an arrow key moves to the next one. */
@Component({
  selector: 'sl-swipe-container',
  template: '<ng-content />',
  styles: `
    :host {
      display: grid;
      grid-auto-columns: 100%;
      grid-auto-flow: column;
      overflow: auto hidden;
      overscroll-behavior-x: contain;
      scroll-behavior: smooth;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }
    @media (prefers-reduced-motion: reduce) {
      :host {
        scroll-behavior: auto;
      }
    }
  `,
  host: {
    tabindex: '0',
    '[style.column-gap.px]': 'spaceBetween()',
    '(scroll)': 'follow()',
    '(scrollend)': 'settle()',
    // Ends the animation when the user scrolls. Scrolling cancels a touch, while a mere press
    // doesn't.
    '(pointercancel)': 'endGlide()',
    '(wheel)': 'endGlide()',
    '(keydown.arrowLeft)': 'endGlide()',
    '(keydown.arrowRight)': 'endGlide()',
  },
})
export class SlSwipeContainerComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly spaceBetween = input(0);
  readonly activeIndex = model(0);
  /** Emits the width in pixels, initially and after every change. */
  readonly containerWidth = output<number>();

  readonly count = signal(0);
  readonly hasPrev = computed(() => this.activeIndex() > 0);
  readonly hasNext = computed(() => this.activeIndex() < this.count() - 1);

  /** While the container moves to the active slide, the slides in between don't become active. */
  private isGliding = false;

  constructor() {
    const observer = new ResizeObserver(() => {
      // A container that opens at a later slide starts there without an animation.
      this.scrollToActive('instant');
      this.containerWidth.emit(this.element.clientWidth);
    });
    afterNextRender(() => observer.observe(this.element));
    inject(DestroyRef).onDestroy(() => observer.disconnect());

    afterEveryRender({
      write: () => {
        const slides = [...this.element.children] as HTMLElement[];
        for (const slide of slides) slide.style.scrollSnapAlign = 'center';
        // When a slide before the current one is added or removed, the browser would follow the
        // current one to its new position.
        if (this.count() && slides.length !== this.count()) this.scrollToActive('instant');
        this.count.set(slides.length);
      },
    });
    afterRenderEffect({
      write: () => {
        if (this.activeIndex() === this.shownIndex() && !this.isGliding) return;
        this.isGliding = true;
        this.scrollToActive();
      },
    });
  }

  prev(): void {
    if (this.hasPrev()) this.activeIndex.update(index => index - 1);
  }

  next(): void {
    if (this.hasNext()) this.activeIndex.update(index => index + 1);
  }

  protected endGlide(): void {
    this.isGliding = false;
  }

  protected follow(): void {
    if (!this.isGliding) this.activeIndex.set(this.shownIndex());
  }

  /**
   * The browser may interrupt the animation and snap back, for example when a dialog opens. Then the
   * animation starts again. A busy Chromium would add the way of the interrupted one to an instant
   * jump, and so show the slide after the active one.
   */
  protected settle(): void {
    if (this.shownIndex() === this.activeIndex()) this.endGlide();
    else if (this.isGliding) this.scrollToActive();
  }

  /** Scrolls with an animation, unless the user prefers reduced motion. */
  private scrollToActive(behavior: ScrollBehavior = 'auto'): void {
    this.element.scrollTo({ left: this.activeIndex() * this.step(), behavior });
  }

  private shownIndex(): number {
    return Math.round(this.element.scrollLeft / this.step());
  }

  private step(): number {
    return this.element.clientWidth + this.spaceBetween();
  }
}
