import { Service } from '@angular/core';
import { TemplateRegions } from '#app/shell/portal/template-regions.ts';

export type OverlayRegion = 'top' | 'header' | 'cover' | 'split-content' | 'bottom';

/** The places of the frame around a page in the overlay outlet. */
@Service()
export class OverlayStructureRegistry extends TemplateRegions<OverlayRegion> {}
