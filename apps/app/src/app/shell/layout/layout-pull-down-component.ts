import { Component, effect, inject, input, signal } from '@angular/core';
import { fromEvent, merge } from 'rxjs';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { RootService } from '#app/core/loading/root-service.ts';

/** How far a finger has to pull, in pixels. */
const ENOUGH = 96;
const TOUCHES = ['touchstart', 'touchmove', 'touchend', 'touchcancel'];

/** Lets users refresh the lists on a page by pulling it down from its top. */
@Component({
  selector: 'sl-layout-pull-down',
  imports: [SlIconComponent],
  template: '<sl-icon iconName="sl-refresh" />',
  styles: `
    :host {
      --shown: min(var(--pulled), 96px);
      position: fixed;
      z-index: var(--sl-z-sticky);
      inset-inline-start: calc(50% - 20px);
      display: grid;
      place-items: center;
      width: 40px;
      height: 40px;
      border-radius: 50%;
      background: var(--sl-bg-card);
      color: var(--sl-text-muted);
      box-shadow: var(--sl-shadow-2);
      transform: translateY(calc(var(--shown) - 48px));
      pointer-events: none;
    }
    :host(.enough) {
      color: var(--sl-primary);
    }
    :host(:not(.pulled)) {
      visibility: hidden;
      transition:
        transform 225ms,
        visibility 225ms;
    }
  `,
  host: {
    'aria-hidden': 'true',
    '[class.pulled]': 'pulled()',
    '[class.enough]': 'pulled() >= enough',
    '[style.--pulled.px]': 'pulled()',
  },
})
export class LayoutPullDownComponent {
  private readonly root = inject(RootService);

  /** The element that scrolls the page. */
  readonly page = input.required<HTMLElement>();

  protected readonly enough = ENOUGH;
  protected readonly pulled = signal(0);
  private origin: Touch | undefined;

  constructor() {
    effect(onCleanup => {
      if (!this.root.hasPullDownSubscribers()) return;
      const page = this.page();
      // Otherwise the browser would handle the gesture by reloading the whole application.
      page.style.overscrollBehaviorY = 'contain';
      const touches = merge(
        ...TOUCHES.map(name => fromEvent<TouchEvent>(page, name, { passive: true })),
      ).subscribe(event => this.follow(event));
      onCleanup(() => {
        page.style.overscrollBehaviorY = '';
        touches.unsubscribe();
      });
    });
  }

  private follow({ type, touches, target }: TouchEvent): void {
    const [finger, another] = touches;
    if (type === 'touchstart') {
      this.origin = !another && this.isAtTop(target as Element) ? finger : undefined;
    } else if (type === 'touchmove' && finger && this.origin) {
      const down = finger.clientY - this.origin.clientY;
      const aside = Math.abs(finger.clientX - this.origin.clientX);
      // The first movement decides whether the user pulls, scrolls or swipes.
      if (!this.pulled() && aside >= down) this.origin = undefined;
      else this.pulled.set(Math.max(0, down));
      return;
    } else if (type === 'touchend' && this.pulled() >= ENOUGH) {
      this.root.emitPullDown();
    }
    this.pulled.set(0);
  }

  private isAtTop(target: Element): boolean {
    for (let around: Element | null = target; around; around = around.parentElement) {
      if (around.scrollTop > 0) return false;
      if (around === this.page()) return true;
    }
    return false;
  }
}
