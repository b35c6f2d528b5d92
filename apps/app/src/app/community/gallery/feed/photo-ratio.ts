import {
  ElementRef,
  type Signal,
  afterNextRender,
  DestroyRef,
  computed,
  inject,
  signal,
} from '@angular/core';
import type { GalleryItem } from '#generated/gallery';

/** How much narrower than the space a row may be, so that it is about as often stretched as squeezed. */
const SLACK = 0.6;

/** The width and height of the photo; both are 0 when they are unknown. */
export function sizeOfPhoto({ imageInfo }: Pick<GalleryItem, 'imageInfo'>) {
  const sizes = imageInfo?.size ?? {};
  const [first = ''] = Object.keys(sizes).sort();
  const { width = 0, height = 0 } = sizes[first] ?? {};
  return { width, height };
}

/**
 * The aspect ratios for an `sl-fit-grid` that fills the calling component with rows of this height.
 * Undefined until the component is measured.
 */
export function injectRowRatio(
  rowHeight: number,
): Signal<{ readonly min: number; readonly max: number } | undefined> {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const width = signal(0);
  const observer = new ResizeObserver(() => width.set(element.clientWidth));
  afterNextRender(() => observer.observe(element));
  inject(DestroyRef).onDestroy(() => observer.disconnect());
  return computed(() => {
    const max = width() / rowHeight;
    return max ? { min: Math.max(1, max - SLACK), max } : undefined;
  });
}
