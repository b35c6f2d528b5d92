import { Directive, TemplateRef, booleanAttribute, effect, inject, input } from '@angular/core';
import type { OverlayStructureMode } from '#app/shell/portal/template-regions.ts';
import { type OverlayRegion, OverlayStructureRegistry } from './overlay-structure-registry.ts';

/**
 * Shows its element in the frame around the overlay: `*slOverlayStructure="true; region: 'bottom'"`.
 */
@Directive({ selector: '[slOverlayStructure]' })
export class OverlayStructureDirective {
  readonly slOverlayStructure = input(false, { transform: booleanAttribute });
  readonly slOverlayStructureRegion = input.required<OverlayRegion>();
  readonly slOverlayStructureMode = input<OverlayStructureMode>('additive');

  constructor() {
    const registry = inject(OverlayStructureRegistry);
    const template = inject(TemplateRef);
    effect(onCleanup => {
      if (!this.slOverlayStructure()) return;
      const mode = this.slOverlayStructureMode();
      onCleanup(registry.add(this.slOverlayStructureRegion(), template, mode));
    });
  }
}
