/*
 * Small helpers that create SVG elements and read or change their attributes, size and transform.
 * Changes of size go to a slot's sizing element, which is its rectangle if it contains one, while
 * the transform goes to the slot itself.
 */
import type { SlotManipulation } from './designed-svg.ts';

type Attributes = Readonly<Record<string, string | number | null | undefined>>;

/** An undefined value removes its attribute. */
export function setAttributes(element: Element, attributes: Attributes): void {
  for (const [name, value] of Object.entries(attributes)) {
    if (value === null || value === undefined) element.removeAttribute(name);
    else element.setAttribute(name, String(value));
  }
}

export function createSvgElement<Tag extends keyof SVGElementTagNameMap>(
  tag: Tag,
  attributes: Attributes = {},
): SVGElementTagNameMap[Tag] {
  const element = document.createElementNS('http://www.w3.org/2000/svg', tag);
  setAttributes(element, attributes);
  return element;
}

export const readAttributes = (element: Element, ...names: string[]): Attributes =>
  Object.fromEntries(
    names
      .filter(name => element.hasAttribute(name))
      .map(name => [name, element.getAttribute(name)]),
  );

/**
 * A missing or unreadable number gives 0, and a unit is dropped: "12px" gives 12.
 */
export const numberOf = (element: Element, name: string): number =>
  parseFloat(element.getAttribute(name) ?? '') || 0;

/** Replaces a slot with an element of another kind, unless it already is of that kind. */
export function convertSlot(slot: SVGGraphicsElement, tag: 'rect' | 'image'): SVGGraphicsElement {
  if (slot.localName === tag) return slot;
  const data = slot.getAttributeNames().filter(name => name.startsWith('data-'));
  const kept = readAttributes(slot, 'id', 'x', 'y', 'width', 'height', 'transform', ...data);
  // The kept attributes come last, so 100% applies only where the slot had no size of its own.
  const element = createSvgElement(tag, { width: '100%', height: '100%', ...kept });
  slot.replaceWith(element);
  return element;
}

/** The size of a text slot comes from the rectangle that contains the text. */
export const sizingElementOf = (slot: SVGGraphicsElement): SVGGraphicsElement =>
  slot.querySelector('rect') ?? slot;

export function matrixOf(
  element: SVGGraphicsElement,
): [number, number, number, number, number, number] {
  // An empty transform list consolidates to null, which stands for the identity matrix here.
  const { a, b, c, d, e, f } = element.transform.baseVal.consolidate()?.matrix ?? new DOMMatrix();
  return [a, b, c, d, e, f];
}

export function applyManipulation(slot: SVGGraphicsElement, { w, h, m }: SlotManipulation): void {
  // A missing or zero size leaves the existing attribute as it is.
  setAttributes(sizingElementOf(slot), { ...(w && { width: w }), ...(h && { height: h }) });
  if (m) slot.setAttribute('transform', `matrix(${m.join(' ')})`);
}

/**
 * Converts an image's scale into its size, and its position into its transform. Its look stays the
 * same.
 */
export function removeScale(image: SVGGraphicsElement): void {
  const [a, b, c, d, e, f] = matrixOf(image);
  const [x, y] = [numberOf(image, 'x'), numberOf(image, 'y')];
  const scaleX = Math.hypot(a, b);
  // The determinant is the area factor, so dividing by one scale gives the other. Its absolute
  // value leaves a mirroring in the matrix.
  const scaleY = Math.abs(a * d - b * c) / scaleX;
  // Also stops on NaN, which 0 / 0 gives when the first scale is 0.
  if (!scaleX || !scaleY) return;
  // Measured before x, y and the size change. For a matrix of 2 0 0 3 10 20, an image of 100 by 50
  // at 5, 5 becomes 200 by 150 with the translation 20, 35.
  const { width, height } = image.getBBox();
  setAttributes(image, { x: 0, y: 0 });
  applyManipulation(image, {
    w: width * scaleX,
    h: height * scaleY,
    m: [a / scaleX, b / scaleX, c / scaleY, d / scaleY, e + a * x + c * y, f + b * x + d * y],
  });
}
