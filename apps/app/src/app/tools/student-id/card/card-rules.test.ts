/*
 * Checks the school year's text and the card's colours with tables of cases that sit on a boundary
 * or a fallback of the rules.
 */
import { expect, it } from 'vitest';
import { getCurrentSchoolYear } from '../student-id-data.ts';
import type { ViewIdSettings } from '../view-id-settings.ts';
import { cardColors, schoolYearFormat } from './card-rules.ts';

// The first two rows lie one minute apart, around the start of a school year on 1 July. In the
// last, 2099 + 1 = 2100 is cut to "00".
it.each([
  ['2025-06-30T23:59', 'sorlasso', '2024 / 2025'],
  ['2025-07-01T00:00', 'sorlasso', '2025 / 2026'],
  ['2026-01-01T00:00', 'sorlalangelo', '2025-26'],
  ['2099-09-01T00:00', 'sorlalangelo', '2099-00'],
])('on %s the layout %s shows the year %s', (now, layout, text) => {
  expect(schoolYearFormat(getCurrentSchoolYear(new Date(now)), layout)).toBe(text);
});

// '#fc0' has a brightness of 255 × 0.299 + 204 × 0.587 ≈ 196, at least 128, so its strip is mixed
// with black.
it.each([
  ['7', true, '#fc0', '#FFFFFF', '#fc0, black'],
  ['7', false, '#12345', '#FFFFFF', '#1C2F59, white'],
  ['8', true, '#12345', '#000', '#1C2F59, white'],
  ['9', true, '#12345', '#FFFFFF', '#1C2F59, white'],
])('colours grade %s (per grade: %s)', (grade, idEnableGradeColors, background, font, strip) => {
  const settings: Partial<ViewIdSettings> = {
    idEnableGradeColors,
    idBackgroundColor: '#12345',
    idFontColor: '#FFFFFF',
    idGradeColors: { 7: ['#fc0', ''], 8: ['', '#000'] },
  };
  // `Object.values` follows the order in which `cardColors` writes its properties, so reordering
  // them there breaks this check.
  expect(Object.values(cardColors(settings as ViewIdSettings, grade))).toEqual([
    font,
    background,
    expect.stringContaining(strip),
  ]);
});
