import { Component, ElementRef, effect, inject, input } from '@angular/core';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';

/**
 * Blocks the page during work that must not be disturbed. It becomes visible only if the work takes
 * a while.
 */
@Component({
  selector: 'sl-loader-overlay',
  imports: [SlSpinnerComponent],
  template: `
    @if (isLoading()) {
      <sl-spinner />
    }
  `,
  styles: `
    :host {
      display: none;
      inset: 0;
      place-content: center;
      width: auto;
      height: auto;
      border: 0;
      background: color-mix(in srgb, var(--sl-bg-canvas) 65%, transparent);
      color: var(--sl-primary);
      animation: appear 100ms 300ms backwards;
    }
    /* Students read their result while the kiosk processes the next scan. */
    :host-context(body:has(sl-kiosk-summary)) {
      background: none;
    }
    :host(:popover-open) {
      display: grid;
    }
    @keyframes appear {
      from {
        opacity: 0;
      }
    }
  `,
  host: { popover: 'manual' },
})
export class LoaderOverlayComponent {
  readonly isLoading = input.required<boolean>();

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    // A popover is shown above dialogs.
    if ('togglePopover' in nativeElement) {
      effect(() => void nativeElement.togglePopover(this.isLoading()));
    }
  }
}
