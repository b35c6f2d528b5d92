import { _IdGenerator } from '@angular/cdk/a11y';
import { type CdkDialogContainer, DialogRef } from '@angular/cdk/dialog';
import { DestroyRef, Directive, afterNextRender, inject } from '@angular/core';

/** Marks the heading that is the layer's accessible name. */
@Directive({ selector: '[slLayerTitle]', host: { '[id]': 'id' } })
export class LayerTitleDirective {
  protected readonly id = inject(_IdGenerator).getId('sl-layer-title-');

  constructor() {
    const layer = inject(DialogRef, { optional: true });
    if (!layer) return;
    const container = layer.containerInstance as CdkDialogContainer;
    // The container was rendered before its content, so set the name after rendering.
    afterNextRender(() => container._addAriaLabelledBy(this.id));
    inject(DestroyRef).onDestroy(() => container._removeAriaLabelledBy(this.id));
  }
}
