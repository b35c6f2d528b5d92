import { toNamedFile } from '#platform/file/to-named-file.ts';
import { loadImage } from '#ui/asset/image-size.ts';

const DRAWING_WIDTH = 512;

/** Converts a chosen file, or the photo at a URL, into a file that the cropper can open. */
export async function loadPhoto(source: File | string): Promise<File> {
  const blob = typeof source === 'string' ? await download(source) : source;
  // The cropper would parse an SVG as markup, which the content security policy doesn't allow.
  const photo = blob.type.includes('svg') ? await rasterize(blob) : blob;
  return toNamedFile(photo, { name: 'photo', type: photo.type });
}

async function download(url: string): Promise<Blob> {
  const response = await fetch(url, { cache: 'reload' });
  if (!response.ok) throw new Error(`The storage answered ${response.status}`);
  return response.blob();
}

async function rasterize(drawing: Blob): Promise<Blob> {
  const url = URL.createObjectURL(drawing);
  const image = await loadImage(url).finally(() => URL.revokeObjectURL(url));
  const height = Math.round(DRAWING_WIDTH * (image.height / image.width || 1));
  const canvas = new OffscreenCanvas(DRAWING_WIDTH, height);
  canvas.getContext('2d')!.drawImage(image, 0, 0, DRAWING_WIDTH, height);
  return canvas.convertToBlob();
}
