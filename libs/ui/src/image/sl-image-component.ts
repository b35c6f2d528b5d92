import { Component, booleanAttribute, computed, input, signal } from '@angular/core';
import { SlProgressiveImageComponent } from './sl-progressive-image-component.ts';

/**
 * A picture that fills its container. A blurred version appears at once, until the picture has
 * loaded.
 */
@Component({
  selector: 'sl-image',
  imports: [SlProgressiveImageComponent],
  template: `
    <sl-progressive-image [images]="wanted()" [(image)]="image" />
    @if (image()) {
      <img [src]="image()" [alt]="alt()" [style.object-fit]="backgroundSize()" />
    }
  `,
  styles: `
    :host {
      display: block;
      background: var(--sl-color-gray-50);
      overflow: hidden;
    }
    img {
      display: block;
      width: 100%;
      height: 100%;
    }
  `,
})
export class SlImageComponent {
  /** The URLs of the picture, the smallest size first. */
  readonly srcs = input<readonly string[]>([]);
  readonly alt = input('');
  readonly backgroundSize = input<'cover' | 'contain'>('cover');
  /**
   * Larger sizes load only while this is true. Set it to false for pictures that aren't visible
   * yet.
   */
  readonly active = input(true, { transform: booleanAttribute });

  protected readonly image = signal('');
  protected readonly wanted = computed(() =>
    this.active() ? this.srcs() : this.srcs().slice(0, 1),
  );
}
