interface Size {
  readonly width: number;
  readonly height: number;
}

interface LoadOptions {
  /** Required for reading the pixels of a picture from another host. The host must allow it. */
  readonly crossOrigin?: 'anonymous';
}

/** Resolves when the picture has loaded and its size is known. Rejects if it can't be loaded. */
export async function loadImage(url: string, options: LoadOptions = {}): Promise<HTMLImageElement> {
  const image = Object.assign(new Image(), options, { src: url });
  await image.decode();
  return image;
}

/** Returns the largest size with these proportions that fits into the box. @public */
export function fitSizeWithin({ width, height }: Size, box: Size): Size {
  const scale = Math.min(box.width / width, box.height / height);
  return { width: width * scale, height: height * scale };
}
