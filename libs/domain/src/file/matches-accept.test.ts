import { expect, it } from 'vitest';
import { matchesAccept } from './matches-accept.ts';

it.each([
  ['a.exe', '', '', true],
  ['a.png', 'image/png', 'image/*', true],
  ['a.png', 'text/html', 'image/*', false],
  ['a.webm', 'video/webm; codecs=vp9', 'image/*,video/webm', true],
  ['PEOPLE.CSV', '', '.xlsx, .csv', true],
  ['people.csv.exe', '', '.xlsx, .csv, text/csv', false],
])('%s of type "%s" matches "%s": %s', (name, type, accept, matches) => {
  expect(matchesAccept({ name, type }, accept)).toBe(matches);
});
