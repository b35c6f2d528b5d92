import { Component, effect, input, model } from '@angular/core';

/** The URLs of pictures that the browser has already loaded. */
const loaded = new Set<string>();

/**
 * Loads a picture in increasing quality and emits the best version so far. It renders nothing
 * itself.
 */
@Component({ selector: 'sl-progressive-image', template: '' })
export class SlProgressiveImageComponent {
  /** The URLs of the picture, the lowest quality first. */
  readonly images = input<readonly string[]>([]);
  readonly image = model('');
  readonly loading = model(false);

  constructor() {
    effect(onCleanup => {
      const images = this.images();
      let isCurrent = true;
      onCleanup(() => (isCurrent = false));
      void this.load(images, () => isCurrent);
    });
  }

  private async load(images: readonly string[], isCurrent: () => boolean): Promise<void> {
    const best = images.findLastIndex(url => loaded.has(url));
    this.image.set(images[best] ?? '');
    this.loading.set(true);
    for (const url of images.slice(best + 1)) {
      const isLoaded = await preload(url);
      if (!isCurrent()) return;
      if (isLoaded) this.image.set(url);
    }
    this.loading.set(false);
  }
}

/** If one size fails to load, the others still load. */
async function preload(url: string): Promise<boolean> {
  const picture = new Image();
  picture.src = url;
  try {
    await picture.decode();
  } catch {
    return false;
  }
  loaded.add(url);
  return true;
}
