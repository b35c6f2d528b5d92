/*
 * Checks the message texts for both error formats. The first table passes records as reactive
 * forms make them, the second sends errors of signal forms through `toErrorRecord` first.
 */
import { maxError, minLengthError } from '@angular/forms/signals';
import { expect, test } from 'vitest';
import { makeInputErrorMessage, toErrorRecord } from './make-input-error-message.ts';

// With two errors, the first key wins. A kind without a text in the table shows its own value if
// that is a string, and otherwise nothing.
test.each([
  [null, undefined],
  [{ min: { min: 5, actual: 3 } }, 'number is smaller than min value of 5'],
  [{ maxlength: { requiredLength: 25, actualLength: 31 } }, 'max length is 25, you have 31'],
  [
    { pattern: { requiredPattern: '^a$', actualValue: 'b' } },
    'input entered does not match pattern',
  ],
  [{ required: true, pattern: {} }, 'This is a required field'],
  [{ requiredTrue: true }, ''],
  [{ taken: 'Already in use' }, 'Already in use'],
  [{ taken: { by: 'Theo' } }, ''],
])('%j says "%s"', (errors, message) => {
  expect(makeInputErrorMessage(errors)).toBe(message);
});

// `minLengthError(8)` holds just the limit, so the 5 is counted from "maple". An error's own
// message replaces the standard text.
test.each([
  [minLengthError(8), 'maple', 'required length is 8, you have 5'],
  [maxError(10), 12, 'number is larger than max value of 10'],
  [{ kind: 'required' }, '', 'This is a required field'],
  [{ kind: 'required', message: 'Say who may go' }, '', 'Say who may go'],
])('signal forms: %j on "%s" says "%s"', (error, value, message) => {
  expect(makeInputErrorMessage(toErrorRecord(error, value))).toBe(message);
});
