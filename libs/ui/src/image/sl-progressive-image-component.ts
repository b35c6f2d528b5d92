import { Component, effect, input, model } from '@angular/core';

/** Pictures that the browser has. */
const loaded = new Set<string>();

/** Loads a picture in ever better quality and tells the best so far. It draws nothing itself. */
@Component({ selector: 'sl-progressive-image', template: '' })
export class SlProgressiveImageComponent {
  /** Addresses of the picture, the poorest quality first. */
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

/** A broken picture doesn't keep the others from loading. */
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
