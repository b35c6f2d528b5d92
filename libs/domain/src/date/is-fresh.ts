/**
 * Whether at most `lifetime` milliseconds have passed since that time. If the device's clock was set back
 * meanwhile, nobody knows, so it doesn't count as fresh.
 */
export function isFresh(since: number, lifetime: number): boolean {
  const age = Date.now() - since;
  return age >= 0 && age <= lifetime;
}
