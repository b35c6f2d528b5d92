const STEP = 250;
const DURATION = 2500;

const draw = <T>(items: readonly T[]): T | undefined =>
  items[Math.floor(Math.random() * items.length)];

/**
 * Passes over the items like a wheel of fortune, then resolves to one of those that are there by then.
 * Reduced motion skips the show.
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
