/*
 * Checks text layout, slot editing and the wire conversion of designed graphics against one small
 * template. Layout functions with fixed letter and line sizes are put on the SVG prototype before
 * each test and removed afterwards, so the expected numbers can be worked out by hand. `open`
 * renders the component with a stubbed `fetch` and hands out the same records that the component
 * changes in place, which is how the tests see its edits.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FailureService } from '../failure/failure-service.ts';
import { createSvgElement } from './svg-dom.ts';
import { prepareTextSlot, readText, writeText } from './text-slot.ts';
import type {
  DesignedSvgData,
  DesignedSvgManipulations,
  DesignedSvgMetadata,
  TextValue,
} from './designed-svg.ts';
import { DesignedSvgSlots } from './designed-svg-slots.ts';
import { SlDesignedSvgComponent } from './sl-designed-svg-component.ts';
import { fromIDesignedSvg, toIDesignedSvg } from './designed-svg-mapper.ts';

/**
 * Holds one background, one scaled picture, a text with a bounding rectangle and a text with a
 * style of its own.
 */
const TEMPLATE = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1000 1000">
  <g id="sorla_bg_1"><rect width="1000" height="1000" fill="red"/></g>
  <image id="sorla_image_1" href="a.png" x="10" width="100" height="50" transform="matrix(2 0 0 2 5 5)"/>
  <g id="sorla_text_2"><text text-anchor="middle">Two</text><rect width="100" height="40"/></g>
  <text id="sorla_text_10" style="font-size: 30px">Ten</text>
</svg>`;

/** The test's DOM has no layout, so each letter is 10 wide and each line 20 high. */
const size = (element: Element, name: string) => Number(element.getAttribute(name));
const layout: PropertyDescriptorMap & ThisType<Element> = {
  getComputedTextLength: {
    value(this: Element) {
      return this.textContent.length * 10;
    },
  },
  getBBox: {
    value(this: Element) {
      const y =
        this.localName === 'tspan' ? 20 * [...this.parentElement!.children].indexOf(this) : 0;
      return { y, width: size(this, 'width'), height: size(this, 'height') };
    },
  },
  getBoundingClientRect: {
    value(this: Element) {
      return this.localName === 'text'
        ? { width: 0, height: 20 * this.children.length }
        : { width: size(this, 'width'), height: size(this, 'height') };
    },
  },
  transform: {
    get(this: Element) {
      const numbers =
        /matrix\((.*)\)/.exec(this.getAttribute('transform') ?? '')?.[1] ?? '1 0 0 1 0 0';
      // The numbers must be separated by spaces. An element without a matrix gets the identity.
      const [a, b, c, d, e, f] = numbers.split(' ').map(Number);
      return { baseVal: { consolidate: () => ({ matrix: { a, b, c, d, e, f } }) } };
    },
  },
};

beforeEach(() => {
  for (const [name, property] of Object.entries(layout)) {
    // Must be configurable, or the deletion after the test would leave the property in place.
    Object.defineProperty(SVGElement.prototype, name, { ...property, configurable: true });
  }
  const headers = { 'Content-Type': 'image/svg+xml' };
  // A response body can be read only once, so each call gets a new response.
  vi.stubGlobal('fetch', () => Promise.resolve(new Response(TEMPLATE, { headers })));
});

afterEach(() => {
  for (const name of Object.keys(layout)) Reflect.deleteProperty(SVGElement.prototype, name);
  vi.unstubAllGlobals();
});

/**
 * Waits for the metadata event, which is emitted when the template is mounted. The first draw
 * follows in the same synchronous step, so the content is already drawn when the awaiting code
 * goes on.
 */
async function open(data: DesignedSvgData = {}) {
  const report = vi.fn();
  TestBed.configureTestingModule({
    providers: [{ provide: FailureService, useValue: { report } }],
  });
  const manipulations: DesignedSvgManipulations = {};
  const fixture = TestBed.createComponent(SlDesignedSvgComponent, {
    bindings: [
      inputBinding('designedSvgSrc', () => '/template.svg'),
      inputBinding('designedSvgData', () => data),
      inputBinding('designedSvgManipulations', () => manipulations),
    ],
  });
  const editor = fixture.componentInstance;
  const metadata = await new Promise<DesignedSvgMetadata>(resolve =>
    editor.designedSvgMetadata.subscribe(resolve),
  );
  const root = metadata.textSlots[0]!.node.ownerSVGElement!;
  return { editor, data, manipulations, metadata, root, report };
}

// The number counts the elements in the text, not its line breaks: the first value has three
// breaks but two elements.
it.each<[TextValue, number]>([
  ['One\n\n\nTwo', 2],
  ['\nStarts low\n', 2],
  ['A line that is wrapped', 2],
  [{ text: 'Styled', fontSize: 12, fontWeight: 700, fontFamily: 'Muli' }, 1],
])('reads %j back as it was written', (value, lines) => {
  const text = createSvgElement('svg').appendChild(createSvgElement('text'));
  const slot = prepareTextSlot(text);
  // Has room for 12 letters of width 10, so the 22 letters of the third value need two lines.
  slot.querySelector('rect')!.setAttribute('width', '120');
  writeText(slot, value);
  expect([readText(slot), text.children.length]).toEqual([value, lines]);
});

it('finds the slots, and skips one with an invalid value', async () => {
  // The gradient has no `stops`, so writing it throws. The failure must be reported once and must
  // not keep the text from being drawn.
  const { editor, metadata, root, report } = await open({
    sorla_bg_1: { linearGradient: true } as never,
    sorla_text_2: 'Hello',
  });
  expect(metadata.textSlots.map(({ inputLabel }) => inputLabel)).toEqual(['Text 10', 'Text 2']);
  expect(metadata.backgroundSlots[0]!.defaultValue).toBe('red');
  // The other text has no style, and a styled text is preferred as the model for a new one.
  expect(editor.getDefaultTextSlotValue()).toEqual({ text: 'Ten', fontSize: 30 });
  expect([root.querySelector('tspan')!.textContent, report.mock.calls.length]).toEqual([
    'Hello',
    1,
  ]);

  editor.setDefaultSlotValuesFromMarkup();
  // The metadata object from the first event is updated in place, so the old reference shows the
  // new default.
  expect(metadata.textSlots[1]!.defaultValue).toBe('Hello');
});

it('adds and removes slots, keeping values and manipulations aligned', async () => {
  const { editor, data, manipulations, root } = await open();
  expect(editor.addAdditionalSlot('img', { src: 'wide.png', width: 3000, height: 1000 })).toBe(0);
  expect(editor.addAdditionalSlot('txt', 'Added')).toBe(1);
  // The width of 3000 becomes 500, half the view box. The same factor of 1/6 turns the height of
  // 1000 into 166.67.
  expect(manipulations.additionalManipulations![0]).toEqual({
    w: 500,
    h: expect.closeTo(166.67) as number,
  });
  expect(DesignedSvgSlots.getImageSlotType(data, 'additionalSlots[0]')).toBe('sticker');

  // Only indexes 0 and 1 exist, and the ID of a template slot never counts as an added one.
  expect(
    [2, 'sorla_text_2', 'additionalSlots[0]'].map(slot => editor.removeAdditionalSlot(slot)),
  ).toEqual([false, false, true]);
  // The text moves to index 0 together with its own empty manipulation, not the size of the
  // removed picture.
  expect([data.additionalSlots, manipulations.additionalManipulations]).toEqual([
    [['txt', 'Added']],
    [{}],
  ]);
  expect(
    [...root.querySelectorAll('[data-sorla-additional-slot]')].map(one => one.textContent),
  ).toEqual(['Added']);
});

it('measures texts without changing them, and normalizes a scaled picture', async () => {
  const { editor, manipulations, root } = await open({ sorla_text_2: 'a\nb' });
  const fits = (text: string) => editor.testTextSlotValueAgainstBounds('sorla_text_2', text);
  // Two lines of 20 just fill the rectangle, which is 40 high. A blank line between them takes up
  // room too.
  expect([fits('a\nb'), fits('a\n\nb')]).toEqual([true, false]);
  expect(readText(root.querySelector('#sorla_text_2')!)).toBe('a\nb');
  expect(() => editor.testTextSlotValueAgainstBounds('nothing', '')).toThrow(
    'No text slot with id nothing',
  );
  // The two lines of slot 2 lie 20 apart. Slot 10 has a single line and is left out.
  expect(editor.computeTextSlotLineHeights()).toEqual({ sorla_text_2: 20 });

  // This changes only the element, so the manipulations must be stored afterwards. In the reverse
  // order the scaled matrix would be stored and kept.
  editor.removeExcessiveSlotScale();
  editor.forceManipulationsUpdate();
  // The scale of 2 moves into the size, 100 by 50 becoming 200 by 100. The left edge was drawn at
  // 2 * 10 + 5 = 25, which is now the offset.
  expect(manipulations['sorla_image_1']).toEqual({ w: 200, h: 100, m: [1, 0, 0, 1, 25, 5] });
});

it('drops empty slots when writing and broken ones when reading', () => {
  const svgData = { sorla_text_1: '', sorla_text_2: 'Kept' };
  const wire = fromIDesignedSvg({
    svgUrl: 'a',
    svgData,
    svgManipulations: {},
    stockImageSlots: [],
  });
  // Added after the conversion, because writing always yields valid JSON.
  wire.svgData['sorla_bg_1'] = '{broken';
  expect(toIDesignedSvg(wire).svgData).toEqual({ sorla_text_2: 'Kept' });
});
