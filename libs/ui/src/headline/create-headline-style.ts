import { withHeadlineSizes } from '#domain/banner/with-headline-sizes.ts';
import type { Banner_HeadlineOptions } from '#generated/banner';
import { stripHtml } from '../html/sanitize-html.ts';

type Style = Readonly<Record<string, string>>;

/**
 * Returns the style of a headline over a banner, for a `[style]` binding. The font size depends on
 * the width of the banner, which needs `container-type: inline-size`. A headline of `maxLength`
 * characters gets the smallest size.
 */
export function createHeadlineStyle(
  headline: string,
  options: Omit<Banner_HeadlineOptions, '$typeName'>,
  maxLength: number,
): Style {
  const { lineHeight, maxFontSize, minFontSize } = withHeadlineSizes(options);
  const shortness = Math.max(0, 1 - stripHtml(headline).length / maxLength);
  const percent = minFontSize + (maxFontSize - minFontSize) * shortness;
  return {
    ...position(options),
    'font-size': `max(${minFontSize}px, ${percent}cqi)`,
    'text-align': ['left', 'center', 'right'][options.align] ?? '',
    color: options.fontColor,
    'font-family': `"${options.fontFamily || 'Muli'}", "Mulish Variable"`,
    'font-weight': options.fontWeight,
    'font-style': options.italic ? 'italic' : '',
    'line-height': lineHeight > 0 ? String(lineHeight) : 'normal',
  };
}

/** The anchors are numbered from the top left to the bottom right. */
function position({ anchor, offsetX, offsetY }: Omit<Banner_HeadlineOptions, '$typeName'>): Style {
  const x = `${100 * offsetX}%`;
  const y = `${100 * offsetY}%`;
  const half = `${50 - 100 * offsetX}%`;
  const vertical = [{ top: y }, { top: '50%', transform: 'translateY(-50%)' }, { bottom: y }];
  const horizontal = [
    { left: x, right: half },
    { left: x, right: x },
    { right: x, left: half },
  ];
  return { ...vertical[Math.floor(anchor / 3)], ...horizontal[anchor % 3] };
}
