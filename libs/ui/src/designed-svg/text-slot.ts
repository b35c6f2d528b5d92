import type { StyledText, TextValue } from './designed-svg.ts';
import { createSvgElement, numberOf, readAttributes, setAttributes } from './svg-dom.ts';

export const DEFAULT_LINE_HEIGHT = '1.2em';
export const LINE_HEIGHT = 'data-sorla-line-height';
const LINES_ABOVE = 'data-sorla-lines-above';
const WRAP_CONTINUATION = 'data-sorla-line-wrap-cont';

/** The CSS property for each key of a styled text. */
const STYLES = {
  fontSize: 'font-size',
  color: 'fill',
  textAnchor: 'text-anchor',
  textDecoration: 'text-decoration',
  fontWeight: 'font-weight',
  fontStyle: 'font-style',
  fontFamily: 'font-family',
} as const;

const textOf = (value: TextValue): string => (typeof value === 'string' ? value : value.text);

/** Converts the slot to a group with the transform, a `text`, and a `rect` for its bounds. */
export function prepareTextSlot(slot: SVGGraphicsElement): SVGGraphicsElement {
  let group = slot;
  if (slot.localName === 'text') {
    group = createSvgElement('g', readAttributes(slot, 'id', 'data-sorla-input-label'));
    slot.removeAttribute('id');
    slot.replaceWith(group);
    group.append(slot);
  }
  const text = group.querySelector('text');
  if (text?.hasAttribute('transform')) {
    const transforms = [group, text].map(one => one.getAttribute('transform') ?? '');
    group.setAttribute('transform', transforms.join(' ').trim());
    text.removeAttribute('transform');
  }
  const bounds =
    group.querySelector('rect') ??
    group.appendChild(createSvgElement('rect', { 'fill-opacity': 0 }));
  setAttributes(bounds, { x: null, y: null, transform: null });
  return group;
}

export function readText(slot: Element): TextValue {
  const element = slot.querySelector('text');
  if (!element) return '';
  let text = '';
  for (const node of element.childNodes) {
    if (node instanceof Element) {
      if (node.hasAttribute(WRAP_CONTINUATION)) text = text.replace(/\n$/, '');
      text += `${'\n'.repeat(numberOf(node, LINES_ABOVE))}${node.textContent}\n`;
    } else if (node.textContent?.trim()) {
      text += `${node.textContent}\n`;
    }
  }
  text = text.replace(/\n$/, '');

  const styles = Object.entries(STYLES).flatMap(([key, property]) => {
    const value = element.style.getPropertyValue(property);
    return value ? [[key, parseStyle(key, value)] as const] : [];
  });
  return styles.length ? { text, ...Object.fromEntries(styles) } : text;
}

function parseStyle(key: string, value: string): string | number {
  if (key === 'fontSize') return parseFloat(value);
  if (key === 'fontWeight') return parseInt(value, 10) || (value === 'bold' ? 700 : 400);
  return key === 'fontFamily' ? value.split(',')[0]!.replaceAll(/["']/g, '').trim() : value;
}

function writeStyles({ style }: SVGTextElement, value: StyledText): void {
  const { fontSize, fontFamily } = value;
  const written = {
    ...value,
    fontSize: fontSize && `${fontSize}px`,
    fontFamily: fontFamily && `${JSON.stringify(fontFamily)}, var(--sl-font-banner)`,
  };
  for (const [key, property] of Object.entries(STYLES)) {
    style.setProperty(property, String(written[key as keyof typeof STYLES] ?? ''));
  }
}

/**
 * Writes one `tspan` for each line and wraps the text at the bounds. `readText` returns the same
 * value again.
 */
export function writeText(slot: Element, value: TextValue): void {
  const element = slot.querySelector('text');
  if (!element) return;
  if (typeof value !== 'string') writeStyles(element, value);
  const width = numberOf(slot.querySelector('rect') ?? slot, 'width');
  const x = element.getAttribute('x') ?? element.querySelector('tspan')?.getAttribute('x') ?? 0;
  const addLine = (attributes: Record<string, string | number | null>) =>
    element.appendChild(createSvgElement('tspan', { x, ...attributes }));

  element.replaceChildren();
  const lines = textOf(value).split('\n');
  let blankLines = 0;
  lines.forEach((line, index) => {
    if (!line && index < lines.length - 1) {
      blankLines++;
      return;
    }
    let span = addLine({ [LINES_ABOVE]: blankLines || null });
    blankLines = 0;
    for (const word of line.split(/(?<= )/)) {
      const before = span.textContent;
      span.textContent = before + word;
      if (!before || !width || span.getComputedTextLength() <= width) continue;
      span.textContent = before;
      span = addLine({ [WRAP_CONTINUATION]: '' });
      span.textContent = word;
    }
  });
  spaceLines(element);
}

/** Stores the line height, a length with or without a unit, and applies it to the lines. */
export function setLineHeight(slot: Element, lineHeight: string | undefined): void {
  const element = slot.querySelector('text');
  if (!element || (element.getAttribute(LINE_HEIGHT) ?? undefined) === lineHeight) return;
  setAttributes(element, { [LINE_HEIGHT]: lineHeight });
  spaceLines(element);
}

function spaceLines(element: SVGTextElement): void {
  const lineHeight = element.getAttribute(LINE_HEIGHT) ?? DEFAULT_LINE_HEIGHT;
  for (const span of element.querySelectorAll('tspan')) {
    const lines = 1 + numberOf(span, LINES_ABOVE);
    span.setAttribute(
      'dy',
      lineHeight.replace(/[\d.]+/, size => String(Number(size) * lines)),
    );
  }
}

/** Aligns the text within its bounds according to its anchor, and lays out the lines again. */
export function reanchorText(slot: Element): void {
  const [element, bounds] = [slot.querySelector('text'), slot.querySelector('rect')];
  if (!element || !bounds) return;
  const anchor = element.style.textAnchor || element.getAttribute('text-anchor');
  const position = ['start', 'middle', 'end'].indexOf(anchor ?? '');
  if (position >= 0) {
    const x = numberOf(bounds, 'x') + (numberOf(bounds, 'width') * position) / 2;
    setAttributes(element, { x, y: numberOf(bounds, 'y') });
  }
  writeText(slot, textOf(readText(slot)));
}

/**
 * Whether the value would fit into the slot's bounds on screen. The slot is restored afterwards.
 */
export function fitsBounds(slot: Element, value: TextValue): boolean {
  const [element, bounds] = [slot.querySelector('text'), slot.querySelector('rect')];
  if (!element || !bounds) return true;
  const saved = element.cloneNode(true);
  // Blank lines have no extent, so a dot replaces them.
  const text = textOf(value)
    .replace(/\n$/, '\n\n')
    .replace(/^\s*\n/gm, '.\n');
  writeText(slot, typeof value === 'string' ? text : { ...value, text });
  for (const span of element.children) span.textContent = span.textContent.trim();
  const [needed, room] = [element.getBoundingClientRect(), bounds.getBoundingClientRect()];
  element.replaceWith(saved);
  return (['width', 'height'] as const).every(
    side => Math.round(needed[side]) <= Math.round(room[side]),
  );
}

/** Returns the average distance between lines, without the larger gaps of blank lines. */
export function measureLineHeight(slot: Element): number | undefined {
  const tops = [...slot.querySelectorAll<SVGGraphicsElement>('text, tspan')].map(
    one => one.getBBox().y,
  );
  // The first value isn't a distance, since the first line starts at the top of the text.
  const gaps = tops
    .slice(1)
    .map((top, index) => top - tops[index]!)
    .filter(gap => gap > 0);
  const kept = gaps.filter(gap => gap <= 1.9 * Math.min(...gaps));
  return kept.length ? kept.reduce((sum, gap) => sum + gap) / kept.length : undefined;
}
