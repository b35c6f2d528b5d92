/*
 * Finds the slots of an SVG template by their id prefixes, normalizes them into records, and draws
 * values and manipulations into them. The constructor collects the records once; `draw` can then
 * run repeatedly on the same records and replaces a record's node when its element changes kind.
 * Added slots have no record: they are matched to their pairs by index, and created, replaced or
 * removed as the pairs change. An error in one slot goes to `onError` and doesn't stop the rest.
 */
import { DesignedSvgSlots, SLOT_PREFIXES } from './designed-svg-slots.ts';
import type {
  AdditionalSlot,
  BackgroundValue,
  DesignedSvgData,
  DesignedSvgManipulations,
  DesignedSvgMetadata,
  ImageValue,
  SlotId,
  SlotManipulation,
  SlotRecord,
  TextValue,
} from './designed-svg.ts';
import {
  prepareBackground,
  readBackground,
  readImage,
  toImageSlot,
  writeBackground,
  writeImage,
} from './picture-slots.ts';
import { applyManipulation, createSvgElement, numberOf, setAttributes } from './svg-dom.ts';
import {
  DEFAULT_LINE_HEIGHT,
  LINE_HEIGHT,
  prepareTextSlot,
  readText,
  reanchorText,
  setLineHeight,
  writeText,
} from './text-slot.ts';

const ADDED = 'data-sorla-additional-slot';
const EDITOR_TOOL = ':scope > .sorla-svg-manipulator-tool:last-child';

interface CanvasOptions {
  /** Fills gradients with their first color, for devices that can't show them. */
  readonly flatGradients: boolean;
  /** Called for a slot whose value can't be drawn. The other slots are still drawn. */
  readonly onError: (error: unknown) => void;
}

/** A template on the page, with its slots. */
export class SvgCanvas {
  readonly metadata: DesignedSvgMetadata;
  /** The elements of the added slots, by the index of their pair. */
  readonly added: (SVGGraphicsElement | undefined)[] = [];
  private readonly root: SVGSVGElement;
  private readonly options: CanvasOptions;

  constructor(root: SVGSVGElement, options: CanvasOptions) {
    this.root = root;
    this.options = options;
    const { bg, img, txt } = SLOT_PREFIXES;
    this.metadata = {
      backgroundSlots: this.collect(bg, 'Background', prepareBackground, readBackground),
      imageSlots: this.collect(img, 'Image', slot => slot, readImage),
      textSlots: this.collect(txt, 'Text', prepareTextSlot, readText).map(slot => {
        // A missing attribute becomes undefined, which `setLineHeight` compares as equal to no
        // stored height, so it leaves such a slot alone.
        const lineHeight = slot.node.querySelector('text')?.getAttribute(LINE_HEIGHT);
        return { ...slot, textOptions: { textLineHeight: lineHeight ?? undefined } };
      }),
    };
  }

  get slots(): SlotRecord[] {
    const { imageSlots, textSlots, backgroundSlots } = this.metadata;
    return [...imageSlots, ...textSlots, ...backgroundSlots];
  }

  /** The number of view-box units per screen pixel. */
  private get scale(): number {
    const { width } = this.root.getBoundingClientRect();
    // A view box 1000 wide that is shown 500 pixels wide gives 2. If either width is 0, as for an
    // element without layout, the result is 1.
    return (width && this.root.viewBox.baseVal.width / width) || 1;
  }

  /** Fills the slots, then sizes and moves them. */
  draw(data: DesignedSvgData, manipulations: DesignedSvgManipulations): void {
    const { scale } = this;
    // Covers slots without a value too, whose lines the next loop may not rewrite. `writeText`
    // spaces its new lines with the height stored here.
    this.each(this.metadata.textSlots, ({ node, textOptions }) =>
      setLineHeight(node, textOptions.textLineHeight),
    );
    this.each(this.slots, slot => {
      // Null counts as missing, but an empty string is a value and is written.
      const value = data[slot.fullId] ?? undefined;
      const isText = DesignedSvgSlots.isText(slot.fullId);
      if (value === undefined) {
        // Keeps the template's own value.
      } else if (isText) {
        writeText(slot.node, value as TextValue);
      } else if (DesignedSvgSlots.isImage(slot.fullId)) {
        // The conversion may return a new element. The record must point to it, or later draws
        // would change a node that is no longer on the page.
        slot.node = toImageSlot(slot.node);
        writeImage(slot.node, value as ImageValue, scale);
      } else {
        slot.node = writeBackground(slot.node, slot.id, value as BackgroundValue, this.options);
      }
      const manipulation = manipulations[slot.fullId];
      // The order matters: this sets the width of the bounds, and `reanchorText` then positions
      // and wraps the text by that width.
      if (manipulation) applyManipulation(slot.node, manipulation);
      if (manipulation && isText) reanchorText(slot.node);
    });

    const pairs = Array.isArray(data.additionalSlots) ? data.additionalSlots : [];
    // Cuts the list to the number of pairs and removes the surplus elements from the page. With no
    // pairs, all of them go.
    for (const element of this.added.splice(pairs.length)) element?.remove();
    this.each(pairs, (pair, index) => {
      // Creates missing entries in the caller's own object, so the default sizes that `drawAdded`
      // fills in are visible to the caller.
      const manipulation = ((manipulations.additionalManipulations ??= [])[index] ??= {});
      this.drawAdded(pair, index, manipulation, scale);
    });
  }

  private each<Item>(items: readonly Item[], draw: (item: Item, index: number) => void): void {
    items.forEach((item, index) => {
      try {
        draw(item, index);
      } catch (error) {
        this.options.onError(error);
      }
    });
  }

  /**
   * Prepares the matching elements before reading them, because preparing can replace an element
   * and move its id to the new one. The records are sorted by id as strings, so "10" comes before
   * "2".
   */
  private collect<Value>(
    prefix: string,
    label: string,
    prepare: (slot: SVGGraphicsElement) => SVGGraphicsElement,
    read: (slot: SVGGraphicsElement) => Value,
  ): SlotRecord<Value>[] {
    return [...this.root.querySelectorAll<SVGGraphicsElement>(`[id^="${prefix}"]`)]
      .map(prepare)
      .map(node => {
        const id = node.id.slice(prefix.length);
        const inputLabel = node.getAttribute('data-sorla-input-label') ?? `${label} ${id}`;
        return { id, node, fullId: node.id as SlotId, inputLabel, defaultValue: read(node) };
      })
      .sort((a, b) => Number(a.id > b.id) - Number(a.id < b.id));
  }

  private drawAdded(
    pair: AdditionalSlot,
    index: number,
    manipulation: SlotManipulation,
    scale: number,
  ): void {
    const [type, value] = pair;
    if (!['img', 'txt'].includes(type)) return;
    // True as well when there is no element yet, so this covers both the first draw and a pair
    // whose type has changed.
    if (this.added[index]?.localName !== (type === 'img' ? 'image' : 'g')) {
      this.added[index]?.remove();
      this.added[index] =
        type === 'img' ? this.addImage(value as ImageValue, scale) : this.addText(scale);
    }
    const element = this.added[index];
    if (type === 'img') {
      // Applies only while no width is stored. At a scale of 2 the minimum is 200 units, so an
      // image 150 wide gets 200.
      manipulation.w ??= Math.max(100 * scale, numberOf(element, 'width'));
      manipulation.h ??= Math.max(100 * scale, numberOf(element, 'height'));
      writeImage(element, value as ImageValue, scale);
    } else {
      writeText(element, value as TextValue);
    }
    applyManipulation(element, manipulation);
    if (type === 'txt') reanchorText(element);
  }

  /** A large picture is scaled down to half of the view box. */
  private addImage(value: ImageValue, scale: number): SVGGraphicsElement {
    const box = this.root.viewBox.baseVal;
    const { width, height } = typeof value === 'string' ? { width: 100, height: 100 } : value;
    // The longer side decides, and a small picture is never enlarged. In a view box 1000 wide, a
    // picture of 2000 by 1000 gets 0.25.
    const fit = Math.min(1, width >= height ? box.width / 2 / width : box.height / 2 / height);
    const size = { width: width * fit * scale, height: height * fit * scale };
    return this.addCentered(createSvgElement('image', { [ADDED]: '', ...size }), size);
  }

  private addText(scale: number): SVGGraphicsElement {
    const size = { width: 200 * scale, height: 100 * scale };
    const text = createSvgElement('text', { [LINE_HEIGHT]: DEFAULT_LINE_HEIGHT });
    const group = createSvgElement('g', { [ADDED]: 'txt' });
    // The invisible rectangle is the bounds of the text: `writeText` wraps at its width.
    group.append(text, createSvgElement('rect', { 'fill-opacity': 0, ...size }));
    this.addCentered(group, size);
    // Must follow the insertion, since a detached element has no computed style. As an inline
    // style, the size is also found by `readText`.
    text.style.fontSize = getComputedStyle(text).fontSize;
    return group;
  }

  private addCentered(element: SVGGraphicsElement, size: { width: number; height: number }) {
    const { x, y, width, height } = this.root.viewBox.baseVal;
    const [left, top] = [x + (width - size.width) / 2, y + (height - size.height) / 2];
    setAttributes(element, { transform: `translate(${left} ${top})` });
    // Keeps the editor's tool as the last child, where the selector expects it and where it is
    // painted on top. Without a tool the query gives null, and the element is appended.
    return this.root.insertBefore(element, this.root.querySelector(EDITOR_TOOL));
  }
}
