import { _IdGenerator } from '@angular/cdk/a11y';
import { type CdkDialogContainer, DialogRef } from '@angular/cdk/dialog';
import { DestroyRef, Directive, afterNextRender, inject } from '@angular/core';

/** The heading that names its layer to a screen reader. */
@Directive({ selector: '[slLayerTitle]', host: { '[id]': 'id' } })
export class LayerTitleDirective {
  protected readonly id = inject(_IdGenerator).getId('sl-layer-title-');

  constructor() {
    const layer = inject(DialogRef, { optional: true });
    if (!layer) return;
    const container = layer.containerInstance as CdkDialogContainer;
    // The container has been drawn already when its content is.
    afterNextRender(() => container._addAriaLabelledBy(this.id));
    inject(DestroyRef).onDestroy(() => container._removeAriaLabelledBy(this.id));
  }
}
