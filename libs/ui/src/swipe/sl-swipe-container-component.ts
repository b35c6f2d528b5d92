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

/** Shows the elements inside one at a time; a swipe or an arrow key leads to the next. */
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
    // The user takes over. A touch is cancelled once it starts to scroll; a mere press is not.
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
  /** In pixels, now and whenever it changes. */
  readonly containerWidth = output<number>();

  readonly count = signal(0);
  readonly hasPrev = computed(() => this.activeIndex() > 0);
  readonly hasNext = computed(() => this.activeIndex() < this.count() - 1);

  /** The slides that pass on the way to the active one don't become active themselves. */
  private isGliding = false;

  constructor() {
    const observer = new ResizeObserver(() => {
      // A container that opens at a later slide starts there, without gliding past the others.
      this.jumpToActive();
      this.containerWidth.emit(this.element.clientWidth);
    });
    afterNextRender(() => observer.observe(this.element));
    inject(DestroyRef).onDestroy(() => observer.disconnect());

    afterEveryRender({
      write: () => {
        const slides = [...this.element.children] as HTMLElement[];
        for (const slide of slides) slide.style.scrollSnapAlign = 'center';
        // The browser would follow the snapped slide to its new place when one before it comes or goes.
        if (this.count() && slides.length !== this.count()) this.jumpToActive();
        this.count.set(slides.length);
      },
    });
    afterRenderEffect({
      write: () => {
        const index = this.activeIndex();
        if (index === this.shownIndex() && !this.isGliding) return;
        this.isGliding = true;
        this.element.scrollTo({ left: index * this.step() });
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

  /** The browser may abandon a glide and snap back, for example when a dialog opens meanwhile. */
  protected settle(): void {
    if (this.shownIndex() === this.activeIndex()) this.endGlide();
    else if (this.isGliding) this.jumpToActive();
  }

  private jumpToActive(): void {
    this.element.scrollTo({ left: this.activeIndex() * this.step(), behavior: 'instant' });
  }

  private shownIndex(): number {
    return Math.round(this.element.scrollLeft / this.step());
  }

  private step(): number {
    return this.element.clientWidth + this.spaceBetween();
  }
}
