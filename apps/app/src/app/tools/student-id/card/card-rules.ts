import { settingOf } from '#domain/setting/sorla-settings.ts';
import { HEX_COLOR_PATTERN, type ViewIdSettings } from '../view-id-settings.ts';

const DEFAULT_BACKGROUND = settingOf(undefined, 'ID_BACKGROUND_COLOR');

/** Returns "2024 / 2025", or "2024-25" for the layout "sorlalangelo". */
export const schoolYearFormat = (year: number, layout: string): string =>
  layout === 'sorlalangelo' ? `${year}-${String(year + 1).slice(-2)}` : `${year} / ${year + 1}`;

/** Whether dark text reads better on this hexadecimal colour than white. */
export function isLight(color: string): boolean {
  if (!HEX_COLOR_PATTERN.test(color)) return false;
  const digits = color.length === 4 ? color.replace(/\w/g, '$&$&') : color;
  const channel = (at: number) => parseInt(digits.slice(at, at + 2), 16);
  return channel(1) * 0.299 + channel(3) * 0.587 + channel(5) * 0.114 >= 128;
}

/** The card's colors for a grade, as custom properties for its styles. */
export function cardColors(settings: ViewIdSettings, grade: string) {
  const [gradeBackground = '', gradeFont = ''] =
    (settings.idEnableGradeColors ? settings.idGradeColors[grade] : undefined) ?? [];
  const background = gradeBackground || settings.idBackgroundColor;
  const base = HEX_COLOR_PATTERN.test(background) ? background : DEFAULT_BACKGROUND;
  const tint = isLight(base) ? 'black' : 'white';
  return {
    '--dynamic-font-color': gradeFont || settings.idFontColor,
    '--dynamic-background-color': background,
    '--dynamic-security-strip-color': `color-mix(in oklab, ${base}, ${tint} 16%)`,
  };
}

/**
 * Whether the number below the code is hidden. `isStranger` is true for everybody except the holder
 * and ID administrators.
 */
export const hideIdNumber = (settings: ViewIdSettings, isStranger: boolean): boolean =>
  settings.idHideNumOnId || (settings.idHideNum && isStranger);
