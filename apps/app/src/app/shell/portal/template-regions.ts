import { type TemplateRef, signal } from '@angular/core';

/**
 * With which other templates of a region this one is shown: with all of them, only with later ones,
 * or alone. If several are to be alone, the last one is shown.
 */
export type OverlayStructureMode = 'additive' | 'replace' | 'override';

interface Piece<Region> {
  readonly region: Region;
  readonly template: TemplateRef<unknown>;
  readonly mode: OverlayStructureMode;
}

/** Named regions of a frame, which the pages inside fill with templates. */
export class TemplateRegions<Region extends string> {
  /** The last one comes first. */
  private readonly pieces = signal<readonly Piece<Region>[]>([]);

  /** Returns a function that removes the template. */
  add(region: Region, template: TemplateRef<unknown>, mode: OverlayStructureMode): () => void {
    const piece = { region, template, mode };
    this.pieces.update(pieces => [piece, ...pieces]);
    return () => this.pieces.update(pieces => pieces.filter(one => one !== piece));
  }

  shownIn(region: Region): readonly TemplateRef<unknown>[] {
    const pieces = this.pieces().filter(piece => piece.region === region);
    const alone = pieces.find(({ mode }) => mode === 'override');
    if (alone) return [alone.template];
    const replacing = pieces.findIndex(({ mode }) => mode === 'replace');
    const shown = replacing < 0 ? pieces : pieces.slice(0, replacing + 1);
    return shown.map(({ template }) => template);
  }
}
