/** Interprets typed digits as cents: "5", "50" and "500" become "0.5", "0.50" and "5.00". */
export function formatPrice(text: string): string {
  const digits = text.replace(/\D/g, '').replace(/^0+(?=\d)/, '');
  if (!digits) return '';
  return `${digits.slice(0, -2) || '0'}.${digits.slice(-2)}`;
}

const stored = new Intl.NumberFormat('en-US', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 2,
});

/** Returns an empty text for a free event. */
export const showPrice = (price: number): string => (price ? stored.format(price) : '');
