import { expect, it } from 'vitest';
import { ensureUrlScheme } from './ensure-url-scheme.ts';

it.each([
  ['school.test/menu', 'http://school.test/menu'],
  ['//school.test', 'http://school.test'],
  ['https://school.test', 'https://school.test'],
  ['mailto:office@school.test', 'mailto:office@school.test'],
  ['javascript:alert(1)', 'http://javascript:alert(1)'],
  ['', ''],
])('opens "%s" as "%s"', (typed, url) => {
  expect(ensureUrlScheme(typed)).toBe(url);
});
