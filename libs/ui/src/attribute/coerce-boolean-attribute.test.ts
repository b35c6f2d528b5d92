import { expect, test, vi } from 'vitest';
import { coerceBooleanAttribute } from './coerce-boolean-attribute.ts';

test.each([
  [true, true],
  [false, false],
  ['', true],
  ['TRUE', true],
  ['yes', true],
  ['Off', false],
  ['0', false],
  [null, false],
])('%j means %j', (value, expected) => {
  expect(coerceBooleanAttribute(value)).toBe(expected);
});

test('warns about a value that is no attribute', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  expect(coerceBooleanAttribute(1)).toBe(false);
  expect(warn).toHaveBeenCalledWith('Unacceptable boolean attribute value: 1. Defaulting to false');
});
