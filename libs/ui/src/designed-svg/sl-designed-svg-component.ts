/*
 * Loads a template, mounts it in a shadow root and draws the author's data and manipulations into
 * it through an `SvgCanvas`. An effect after rendering mounts a template once and draws again
 * whenever the template or one of the input records is replaced. The editing methods change those
 * records in place, which signals don't notice, so they redraw by themselves. Added slots live in
 * three lists that must stay aligned by index: the values, their manipulations and the canvas's
 * elements. Before the first mount there is no canvas, and the methods that depend on it do
 * nothing or return a fallback, except the bounds test, which throws.
 */
import {
  Component,
  type ElementRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  output,
  resource,
  untracked,
  viewChild,
} from '@angular/core';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { toAssetUrl } from '../asset/asset-url.ts';
import { FailureService } from '../failure/failure-service.ts';
import { lastLoaded } from '../last-loaded/last-loaded.ts';
import { SlLoadStatusComponent } from '../load-status/sl-load-status-component.ts';
import { DesignedSvgSlots } from './designed-svg-slots.ts';
import type {
  AdditionalSlot,
  DesignedSvgData,
  DesignedSvgManipulations,
  DesignedSvgMetadata,
  TextValue,
} from './designed-svg.ts';
import { type Template, loadTemplate } from './load-template.ts';
import { readBackground, readImage } from './picture-slots.ts';
import { SvgCanvas } from './svg-canvas.ts';
import { matrixOf, removeScale, sizingElementOf } from './svg-dom.ts';
import { fitsBounds, measureLineHeight, readText } from './text-slot.ts';

const DesignedSvgMessages = { LOAD_FAILED: 'The graphic could not be loaded' } as const;
const LENGTHS_DIFFER = 'Invalid slot/manipulation length(s)';
const DEFAULT_TEXT = {
  text: '',
  fontFamily: 'Muli',
  fontSize: 48,
  color: '#000000',
  textAnchor: 'middle',
};

/**
 * Draws a template with its author's content. The editing methods change the two given records in
 * place.
 */
@Component({
  selector: 'sl-designed-svg',
  imports: [SlLoadStatusComponent],
  template: `
    <div #stage></div>
    <sl-load-status failureOnly [source]="template" [failed]="messages.LOAD_FAILED" />
  `,
  // Keeps the template inside its box, whatever its own styles say.
  styles: ':host { display: block; contain: paint; }',
})
export class SlDesignedSvgComponent {
  private readonly failures = inject(FailureService);
  private readonly runtime = inject(AppRuntimeService);
  private readonly stage = viewChild.required<ElementRef<HTMLElement>>('stage');

  readonly designedSvgSrc = input('');
  readonly designedSvgData = input<DesignedSvgData>();
  readonly designedSvgManipulations = input<DesignedSvgManipulations>();

  readonly designedSvgMetadata = output<DesignedSvgMetadata>();
  readonly designedSvgReady = output();
  readonly additionalSlotAdded = output();
  readonly additionalSlotRemoved = output();

  protected readonly messages = DesignedSvgMessages;
  protected readonly template = resource({
    // An empty URL becomes undefined, which keeps the resource idle instead of starting a request.
    params: () => toAssetUrl(this.designedSvgSrc()) || undefined,
    loader: ({ params: url }) => loadTemplate(url),
  });
  /** The previous template stays while the next one loads or if it fails to load. */
  private readonly shown = lastLoaded(this.template);
  /**
   * Without an input, the computed signal keeps handing out the same empty object, so edits made
   * in place are not lost between calls.
   */
  private readonly data = computed(() => this.designedSvgData() ?? {});
  private readonly manipulations = computed(() => this.designedSvgManipulations() ?? {});
  /**
   * Compared by identity, so that new data for the same template draws again without mounting
   * again.
   */
  private mounted: Template | undefined;
  private canvas: SvgCanvas | undefined;

  readonly isLoaded = computed(() => !!this.shown());
  /** Whether the template is older than the current format. */
  readonly needsMigration = computed(
    () => this.isLoaded() && this.shown()!.root.getAttribute('data-sorla-svg') !== 'v2',
  );

  constructor() {
    afterRenderEffect(() => {
      // All three signals are read here, outside `untracked`, because only these reads make the
      // effect run again.
      const [template, data, manipulations] = [this.shown(), this.data(), this.manipulations()];
      const isNew = !!template && template !== this.mounted;
      // Keeps signals that are read while drawing, or by listeners of the outputs, from becoming
      // dependencies of the effect.
      untracked(() => {
        // Mounting comes first, because it creates the canvas and emits the metadata while the
        // template still has its own content. The ready event waits until the author's content is
        // drawn.
        if (isNew) this.mount(template);
        this.canvas?.draw(data, manipulations);
        if (isNew) this.designedSvgReady.emit();
      });
    });
  }

  /** Returns the index of the new slot. */
  addAdditionalSlot(...pair: AdditionalSlot): number {
    const pairs = (this.data().additionalSlots ??= []);
    const manipulations = (this.manipulations().additionalManipulations ??= []);
    // Checked before anything is pushed, so a mismatch doesn't grow. A missing list was just
    // created empty and passes only if the other one is empty too.
    if (pairs.length !== manipulations.length) throw new Error(LENGTHS_DIFFER);
    pairs.push(pair);
    manipulations.push({});
    this.redraw();
    if (this.canvas) this.additionalSlotAdded.emit();
    return pairs.length - 1;
  }

  /** Returns whether the slot existed. */
  removeAdditionalSlot(slot: number | string): boolean {
    const pairs = this.data().additionalSlots;
    const manipulations = this.manipulations().additionalManipulations;
    if (!pairs) return false;
    if (!manipulations) throw new Error(LENGTHS_DIFFER);
    // The ID of a template slot gives -1, which finds no element, so the method returns false.
    const index = typeof slot === 'number' ? slot : addedIndexOf(slot);
    const added = this.canvas?.added ?? [];
    if (!added[index]) return false;
    added[index].remove();
    // Removes the same index from all three lists before the redraw. With slots A, B and C,
    // removing index 1 leaves C at index 1 in each of them, so C keeps its own element and
    // manipulation.
    for (const list of [added, pairs, manipulations]) list.splice(index, 1);
    this.redraw();
    this.additionalSlotRemoved.emit();
    return true;
  }

  /** Returns a value for a new text that matches the existing texts. */
  getDefaultTextSlotValue(): TextValue {
    // Uses the template's default values, not the texts that the author has entered in their
    // place.
    const inTemplate = this.canvas?.metadata.textSlots.map(slot => slot.defaultValue) ?? [];
    const added = (this.data().additionalSlots ?? []).flatMap(([type, value]) =>
      type === 'txt' ? [value as TextValue] : [],
    );
    const isStyled = (value: TextValue) => typeof value !== 'string';
    // Prefers a styled template text, then the first template text, then a styled added text. A
    // plain added string is passed over in favour of the fixed default. The clone lets the caller
    // change the result without changing a slot.
    return structuredClone(
      inTemplate.find(isStyled) ?? inTemplate[0] ?? added.find(isStyled) ?? DEFAULT_TEXT,
    );
  }

  /**
   * Accepts the ID of an added or a template slot. Any other ID throws, and so does a call before
   * the template is mounted.
   */
  testTextSlotValueAgainstBounds(slotId: string, value: TextValue): boolean {
    const slot =
      this.canvas?.added[addedIndexOf(slotId)] ??
      this.canvas?.metadata.textSlots.find(({ fullId }) => fullId === slotId)?.node;
    if (!slot) throw new Error(`No text slot with id ${slotId}`);
    return fitsBounds(slot, value);
  }

  /** The line heights by full slot ID, in view-box units. */
  computeTextSlotLineHeights(): Record<string, number> {
    const heights = this.canvas?.metadata.textSlots.flatMap(({ fullId, node }) => {
      const height = measureLineHeight(node);
      // Texts without a measurable line height are left out, so a caller must expect missing IDs.
      return height ? [[fullId, height] as const] : [];
    });
    return Object.fromEntries(heights ?? []);
  }

  /**
   * Changes only the elements. `forceManipulationsUpdate` can store the result afterwards, for
   * slots that have no manipulation yet.
   */
  removeExcessiveSlotScale(): void {
    for (const { node } of this.canvas?.metadata.imageSlots ?? []) removeScale(node);
  }

  /** Stores the current size and transform of every slot that has no manipulation yet. */
  forceManipulationsUpdate(): void {
    for (const { fullId, node } of this.canvas?.slots ?? []) {
      const { width: w, height: h } = sizingElementOf(node).getBBox();
      // An existing entry is kept whole, even if it lacks a size or a matrix.
      this.manipulations()[fullId] ??= { w, h, m: matrixOf(node) };
    }
    this.redraw();
  }

  /**
   * Takes what is drawn now as the new defaults and emits the same metadata object again, with its
   * records changed in place.
   */
  setDefaultSlotValuesFromMarkup(): void {
    if (!this.canvas) return;
    const { metadata } = this.canvas;
    for (const slot of metadata.backgroundSlots) slot.defaultValue = readBackground(slot.node);
    for (const slot of metadata.imageSlots) slot.defaultValue = readImage(slot.node);
    for (const slot of metadata.textSlots) slot.defaultValue = readText(slot.node);
    this.designedSvgMetadata.emit(metadata);
  }

  private redraw(): void {
    this.canvas?.draw(this.data(), this.manipulations());
  }

  /** A shadow root separates the template's IDs and style rules from those of the page. */
  private mount(template: Template): void {
    const stage = this.stage().nativeElement;
    // An element accepts only one shadow root, so a later template reuses the first one. Replacing
    // the sheets and children below removes the previous template.
    const shadow = stage.shadowRoot ?? stage.attachShadow({ mode: 'open' });
    shadow.adoptedStyleSheets = [template.sheet];
    shadow.replaceChildren(template.root);
    this.mounted = template;
    this.canvas = new SvgCanvas(template.root, {
      flatGradients: this.runtime.isNativeApp('ios'),
      onError: this.failures.report,
    });
    this.designedSvgMetadata.emit(this.canvas.metadata);
  }
}

/**
 * Returns -1 for other IDs, because `getAdditionalSlotIndex` would throw. No list has an element
 * at -1, so lookups give undefined.
 */
const addedIndexOf = (slotId: string) =>
  DesignedSvgSlots.isAdditionalSlot(slotId) ? DesignedSvgSlots.getAdditionalSlotIndex(slotId) : -1;
