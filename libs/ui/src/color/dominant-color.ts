interface DominantColor {
  /** A CSS colour. */
  readonly color: string;
  /** Whether light text is readable on it. */
  readonly isDark: boolean;
}

const SAMPLE_SIZE = 64;
/** Two colors count as the same if the upper bits of each channel are equal. */
const LOWER_BITS = 0b11111;
export const BLACK: DominantColor = { color: 'rgb(0,0,0)', isDark: true };

const isGrey = (...channels: number[]) => Math.max(...channels) - Math.min(...channels) < 8;

/**
 * Returns the most frequent color of a picture. White and black are ignored; a picture without
 * other colors gives black.
 */
export function dominantColor(picture: CanvasImageSource): DominantColor {
  const context = new OffscreenCanvas(SAMPLE_SIZE, SAMPLE_SIZE).getContext('2d', {
    willReadFrequently: true,
  })!;
  // Smoothing would blend pixels into colors that the picture doesn't contain.
  context.imageSmoothingEnabled = false;
  context.drawImage(picture, 0, 0, SAMPLE_SIZE, SAMPLE_SIZE);
  return dominantColorOf(context.getImageData(0, 0, SAMPLE_SIZE, SAMPLE_SIZE).data);
}

/** `channels` contains four values for each pixel. */
export function dominantColorOf(channels: Uint8ClampedArray): DominantColor {
  const buckets = new Map<number, [red: number, green: number, blue: number, count: number]>();
  let [whites, blacks] = [0, 0];
  for (let at = 0; at < channels.length; at += 4) {
    const [red = 0, green = 0, blue = 0, alpha = 0] = channels.subarray(at, at + 4);
    if (alpha < 128) continue;
    const lightness = (red + green + blue) / 3;
    if (isGrey(red, green, blue) && (lightness > 247 || lightness < 8)) {
      if (lightness > 247) whites++;
      else blacks++;
      continue;
    }
    const key = [red, green, blue].reduce((sum, one) => sum * 8 + (one & ~LOWER_BITS) / 32, 0);
    const [sumRed, sumGreen, sumBlue, count] = buckets.get(key) ?? [0, 0, 0, 0];
    buckets.set(key, [sumRed + red, sumGreen + green, sumBlue + blue, count + 1]);
  }
  // The soft edges between black and white areas are grey, but don't count as a color.
  const edges = Math.min(whites, blacks);
  const [largest] = [...buckets.values()]
    .filter(
      ([red, green, blue, count]) =>
        count > edges || !isGrey(red / count, green / count, blue / count),
    )
    .sort((a, b) => b[3] - a[3]);
  if (!largest) return BLACK;
  const [red, green, blue] = largest.map(sum => Math.round(sum / largest[3])) as [
    number,
    number,
    number,
  ];
  const isDark = 0.299 * red + 0.587 * green + 0.114 * blue < 140;
  return { color: `rgb(${red},${green},${blue})`, isDark };
}
