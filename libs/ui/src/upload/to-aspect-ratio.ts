/** Turns "w:h", or a number of height over width, into a CSS aspect ratio. Anything else gives none. */
export function toAspectRatio(ratio: string | number): number | undefined {
  const [width = 0, height = 0] =
    typeof ratio === 'number' ? [1, ratio] : ratio.split(':').map(Number);
  return width > 0 && height > 0 ? width / height : undefined;
}
