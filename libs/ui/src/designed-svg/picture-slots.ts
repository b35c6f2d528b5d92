import type { BackgroundValue, ImageValue } from './designed-svg.ts';
import {
  convertSlot,
  createSvgElement,
  numberOf,
  readAttributes,
  setAttributes,
} from './svg-dom.ts';

export function readImage(image: Element): ImageValue {
  const src = image.getAttribute('href') ?? image.getAttribute('xlink:href') ?? '';
  return image.hasAttribute('data-width') && image.hasAttribute('data-height')
    ? { src, width: numberOf(image, 'data-width'), height: numberOf(image, 'data-height') }
    : src;
}

/** `scale` converts the pixels of a sized image to view-box units. */
export function writeImage(image: Element, value: ImageValue, scale: number): void {
  const sized = typeof value === 'string' ? undefined : value;
  setAttributes(image, {
    'xlink:href': null,
    href: typeof value === 'string' ? value : value.src,
    'data-width': sized?.width,
    'data-height': sized?.height,
    ...(sized && { width: sized.width * scale, height: sized.height * scale }),
  });
}

/** A template may use a plain shape as a placeholder for a picture. */
export function toImageSlot(slot: SVGGraphicsElement): SVGGraphicsElement {
  const image = convertSlot(slot, 'image');
  if (image !== slot) image.setAttribute('preserveAspectRatio', 'xMidYMid slice');
  return image;
}

/** Unwraps a group and moves the fill into the inline style, from where it is read and written. */
export function prepareBackground(slot: SVGGraphicsElement): SVGGraphicsElement {
  const child = slot.querySelector('rect') ?? slot.querySelector('image');
  if (child) {
    setAttributes(
      child,
      readAttributes(slot, 'id', 'transform', 'x', 'y', 'data-sorla-input-label'),
    );
    slot.replaceWith(child);
  }
  const element = child ?? slot;
  element.style.fill ||= element.getAttribute('fill') ?? '';
  element.removeAttribute('fill');
  return element;
}

export function readBackground(slot: SVGGraphicsElement): BackgroundValue {
  const { fill } = slot.style;
  const id = /^url\("?#([^")]+)/.exec(fill)?.[1];
  const gradient = id && slot.ownerSVGElement?.getElementById(id);
  if (!gradient) return fill;
  const stops = [...gradient.querySelectorAll('stop')].map(stop => ({
    color: stop.getAttribute('stop-color') ?? '',
    offset: stop.getAttribute('offset') ?? '',
  }));
  if (gradient.localName === 'radialGradient') return { radialGradient: true, stops };
  return gradient.localName === 'linearGradient'
    ? { linearGradient: true, stops, transform: { degrees: 0, rotate: true } }
    : fill;
}

/**
 * Counters by short slot ID. Each fill gets a new gradient ID, because browsers don't redraw a
 * gradient that has changed.
 */
const gradientCounters = new Map<string, number>();
const LAST_COUNTER = 10_000;

/** Returns the slot's element. It is a new one if the slot was not a rectangle. */
export function writeBackground(
  slot: SVGGraphicsElement,
  shortId: string,
  value: BackgroundValue,
  { flatGradients }: { readonly flatGradients: boolean },
): SVGGraphicsElement {
  const rect = convertSlot(slot, 'rect');
  const root = rect.ownerSVGElement!;
  if (typeof value === 'string' || flatGradients) {
    rect.style.fill = typeof value === 'string' ? value : (value.stops[0]?.color ?? '');
    return rect;
  }

  const counter = ((gradientCounters.get(shortId) ?? 0) % LAST_COUNTER) + 1;
  gradientCounters.set(shortId, counter);
  const id = `gradient${counter}_${shortId}`;
  const { radialGradient, stops, transform } = value;
  const gradient = createSvgElement(radialGradient ? 'radialGradient' : 'linearGradient', {
    id,
    gradientTransform:
      !radialGradient && transform?.rotate ? `rotate(${transform.degrees - 90} 0.5 0.5)` : null,
  });
  gradient.append(
    ...stops.map(({ color, offset }) => createSvgElement('stop', { offset, 'stop-color': color })),
  );
  const definitions =
    root.querySelector('defs') ?? root.insertBefore(createSvgElement('defs'), root.firstChild);
  [...definitions.children].find(one => one.id === id)?.remove();
  definitions.append(gradient);
  rect.style.fill = `url("#${id}")`;
  return rect;
}
