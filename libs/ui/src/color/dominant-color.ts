interface DominantColor {
  /** A CSS colour. */
  readonly color: string;
  /** Whether light text is readable on it. */
  readonly isDark: boolean;
}

const SAMPLE_SIZE = 64;
/** Colours count as one when they agree in the upper bits of each channel. */
const LOWER_BITS = 0b11111;
export const BLACK: DominantColor = { color: 'rgb(0,0,0)', isDark: true };

/** The most frequent colour of a picture. White and black don't count, but black is the answer without others. */
export function dominantColor(picture: CanvasImageSource): DominantColor {
  const context = new OffscreenCanvas(SAMPLE_SIZE, SAMPLE_SIZE).getContext('2d', {
    willReadFrequently: true,
  })!;
  context.drawImage(picture, 0, 0, SAMPLE_SIZE, SAMPLE_SIZE);
  return dominantColorOf(context.getImageData(0, 0, SAMPLE_SIZE, SAMPLE_SIZE).data);
}

/** Takes the four channels of each pixel in turn. */
export function dominantColorOf(channels: Uint8ClampedArray): DominantColor {
  const buckets = new Map<number, [red: number, green: number, blue: number, count: number]>();
  for (let at = 0; at < channels.length; at += 4) {
    const [red = 0, green = 0, blue = 0, alpha = 0] = channels.subarray(at, at + 4);
    const lightness = (red + green + blue) / 3;
    const isGrey = Math.max(red, green, blue) - Math.min(red, green, blue) < 8;
    if (alpha < 128 || (isGrey && (lightness > 247 || lightness < 8))) continue;
    const key = [red, green, blue].reduce((sum, one) => sum * 8 + (one & ~LOWER_BITS) / 32, 0);
    const [sumRed, sumGreen, sumBlue, count] = buckets.get(key) ?? [0, 0, 0, 0];
    buckets.set(key, [sumRed + red, sumGreen + green, sumBlue + blue, count + 1]);
  }
  const [largest] = [...buckets.values()].sort((a, b) => b[3] - a[3]);
  if (!largest) return BLACK;
  const [red, green, blue] = largest.map(sum => Math.round(sum / largest[3])) as [
    number,
    number,
    number,
  ];
  const isDark = 0.299 * red + 0.587 * green + 0.114 * blue < 140;
  return { color: `rgb(${red},${green},${blue})`, isDark };
}
