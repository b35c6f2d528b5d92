import { expect, it } from 'vitest';
import { createPhotoTransform } from './create-photo-transform.ts';

it('keeps a flip on its screen axis, and the zoom and tilt, when the photo is turned', () => {
  const photo = createPhotoTransform();
  photo.flipHorizontal();
  photo.zoomIn();
  photo.updateRotation(5);
  photo.rotateRight();
  expect(photo.transform()).toEqual({ flipH: false, flipV: true, scale: 1.1, rotate: 5 });

  photo.flipVertical();
  photo.zoomOut();
  photo.rotateLeft();
  expect(photo.canvasRotation()).toBe(0);
  expect(photo.transform()).toMatchObject({ flipH: false, flipV: false, scale: 1 });
});
