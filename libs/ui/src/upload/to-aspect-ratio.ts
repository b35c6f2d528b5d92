/**
 * Converts "w:h", or height divided by width, to a CSS aspect ratio. Returns undefined for other
 * values.
 */
export function toAspectRatio(ratio: string | number): number | undefined {
  const [width = 0, height = 0] =
    typeof ratio === 'number' ? [1, ratio] : ratio.split(':').map(Number);
  return width > 0 && height > 0 ? width / height : undefined;
}
