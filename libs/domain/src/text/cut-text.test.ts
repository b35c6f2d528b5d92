import { expect, it } from 'vitest';
import { cutText } from './cut-text.ts';

it.each([
  ['School', 3, 'Sch'],
  ['Élan vital', 1, 'É'],
  ['Cafe\u0301 noir', 4, 'Caf'],
  ['Go 👩‍👩‍👧 team', 5, 'Go '],
  ['Top 1️⃣', 5, 'Top '],
  ['مَدرسة', 1, ''],
  ['One\r\ntwo', 4, 'One'],
  ['Short', 9, 'Short'],
])('cuts %j at %i without dividing a character', (text, length, cut) => {
  expect(cutText(text, length)).toBe(cut);
});
