/*
 * Checks labels that fit, are cut to three letters, contain "PEG" or are empty.
 */
import { expect, it } from 'vitest';
import { getExtensionString } from './get-extension-string.ts';

it.each([
  ['pdf', 'PDF'],
  ['jpeg', 'JPG'],
  ['docx', 'DOC'],
  ['urls', 'URL'],
  ['', '?'],
])('labels "%s" as %s', (extension, label) => {
  expect(getExtensionString(extension)).toBe(label);
});
