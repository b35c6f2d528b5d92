const GROUNDS = ['#2E6650', '#7A3B5D', '#2F5E8C', '#8A5A2B', '#4B4A8F'];

/** Draws the emblem of a school: mountains and the sun on a color that depends on its number. */
export function drawCrest(id: number): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 36 36"><rect width="36" height="36" rx="9" fill="${GROUNDS[(id - 1) % GROUNDS.length]}"/><path d="M6 26.500 14.500 13l4.300 6.700 2.700-3.700L30 26.500z" fill="#F3EBDD"/><circle cx="24.500" cy="11" r="2.800" fill="#E2AB56"/></svg>`;
}
