import { expect, it } from 'vitest';
import { validatePhoneNumber } from './personal-info-form.ts';

it.each([
  ['', true],
  ['6085550147', true],
  ['(608) 555-0147', true],
  ['+1 608.555.0147', true],
  ['+44 20 7946 0958', true],
  ['608555', false],
  ['1085550147', false],
  ['+1 20 7946', false],
  ['call me', false],
])('%s: is a phone number is %s', (text, expected) => {
  expect(!validatePhoneNumber({ value: () => text })).toBe(expected);
});
