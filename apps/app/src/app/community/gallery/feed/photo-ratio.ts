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

/**
 * By how much a row may be narrower than the available width. With this value, rows are stretched
 * about as often as they are compressed.
 */
const SLACK = 0.6;

/** Returns the width and height of the photo. Both are 0 if they are unknown. */
export function sizeOfPhoto({ imageInfo }: Pick<GalleryItem, 'imageInfo'>) {
  const sizes = imageInfo?.size ?? {};
  const [first = ''] = Object.keys(sizes).sort();
  const { width = 0, height = 0 } = sizes[first] ?? {};
  return { width, height };
}

/**
 * Returns the aspect ratios for an `sl-fit-grid` that fills the calling component with rows of this
 * height. Undefined until the component has been measured.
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
