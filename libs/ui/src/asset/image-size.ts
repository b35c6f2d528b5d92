interface Size {
  readonly width: number;
  readonly height: number;
}

interface LoadOptions {
  /** Needed to read the pixels of a picture from another host, which must allow it. */
  readonly crossOrigin?: 'anonymous';
}

/** The picture once it is here, when its size is known. Fails where it cannot be loaded. */
export async function loadImage(url: string, options: LoadOptions = {}): Promise<HTMLImageElement> {
  const image = Object.assign(new Image(), options, { src: url });
  await image.decode();
  return image;
}

/** The largest size of these proportions that the box has room for. @public */
export function fitSizeWithin({ width, height }: Size, box: Size): Size {
  const scale = Math.min(box.width / width, box.height / height);
  return { width: width * scale, height: height * scale };
}
