import { Service } from '@angular/core';
import { TemplateRegions } from '#app/shell/portal/template-regions.ts';

export type OverlayRegion = 'top' | 'header' | 'cover' | 'split-content' | 'bottom';

/** The regions of an overlay's frame that its page can fill. */
@Service()
export class OverlayStructureRegistry extends TemplateRegions<OverlayRegion> {}
