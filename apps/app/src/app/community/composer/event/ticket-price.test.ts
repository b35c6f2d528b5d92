/*
 * Checks that typed digits fill a price from the cents upwards, and that a stored number is shown
 * with two decimals, or empty at zero.
 */
import { expect, it } from 'vitest';
import { formatPrice, showPrice } from './ticket-price.ts';

it.each([
  ['5', '0.5'],
  ['0.50', '0.50'],
  ['0.500', '5.00'],
  ['12,345', '123.45'],
  ['000', '0.0'],
  ['free', ''],
])('formats "%s" as "%s"', (typed, shown) => {
  expect(formatPrice(typed)).toBe(shown);
});

it('shows a stored price in full, also one in single precision', () => {
  expect([1234.5, Math.fround(12.99), 0].map(showPrice)).toEqual(['1,234.50', '12.99', '']);
});
