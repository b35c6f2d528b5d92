const STEP = 250;
const DURATION = 2500;

const draw = <T>(items: readonly T[]): T | undefined =>
  items[Math.floor(Math.random() * items.length)];

/**
 * Highlights one item after another like a wheel of fortune, and resolves to one that still exists
 * at the end. With reduced motion it resolves at once.
 */
export async function pickRandomly<T>(
  items: () => readonly T[],
  highlight: (item: T | undefined) => void,
): Promise<T | undefined> {
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return draw(items());
  highlight(draw(items()));
  const ticker = setInterval(() => highlight(draw(items())), STEP);
  await new Promise(resolve => setTimeout(resolve, DURATION));
  clearInterval(ticker);
  return draw(items());
}
