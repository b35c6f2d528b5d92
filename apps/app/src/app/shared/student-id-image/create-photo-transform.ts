import { signal } from '@angular/core';
import type { ImageTransform } from 'ngx-image-cropper';

const ZOOM_STEP = 0.1;

/** The rotation, flip and zoom of a photo in the cropper. */
export function createPhotoTransform() {
  /** In quarter turns. */
  const canvasRotation = signal(0);
  const transform = signal<ImageTransform>({});

  function turn(quarters: number): void {
    canvasRotation.update(turns => turns + quarters);
    // The flips are swapped, so that they keep their axis on the screen.
    transform.update(old => ({ ...old, flipH: !!old.flipV, flipV: !!old.flipH }));
  }
  const zoom = (step: number) =>
    transform.update(old => ({ ...old, scale: (old.scale ?? 1) + step }));

  return {
    canvasRotation: canvasRotation.asReadonly(),
    transform: transform.asReadonly(),
    rotateRight: () => turn(1),
    rotateLeft: () => turn(-1),
    flipHorizontal: () => transform.update(old => ({ ...old, flipH: !old.flipH })),
    flipVertical: () => transform.update(old => ({ ...old, flipV: !old.flipV })),
    zoomIn: () => zoom(ZOOM_STEP),
    zoomOut: () => zoom(-ZOOM_STEP),
    updateRotation: (degrees: number) => transform.update(old => ({ ...old, rotate: degrees })),
    reset: () => {
      canvasRotation.set(0);
      transform.set({});
    },
  };
}
