import { CdkDialogContainer } from '@angular/cdk/dialog';
import { CdkPortalOutlet } from '@angular/cdk/portal';
import { Component, ElementRef, type OnDestroy, ViewEncapsulation, inject } from '@angular/core';

const LAYERS = new WeakMap<Element, LayerContainer>();

/** Traps the focus inside a layer. Its styles also apply to the panes and backdrops around it. */
@Component({
  selector: 'sl-layer',
  imports: [CdkPortalOutlet],
  template: '<ng-template cdkPortalOutlet />',
  styleUrl: './layer-container.css',
  encapsulation: ViewEncapsulation.None,
})
export class LayerContainer extends CdkDialogContainer implements OnDestroy {
  private readonly opener = document.activeElement as HTMLElement | null;
  private readonly below = LAYERS.get([...document.querySelectorAll('sl-layer')].at(-1)!);

  constructor() {
    super();
    LAYERS.set(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement, this);
  }

  override ngOnDestroy(): void {
    super.ngOnDestroy();
    // The layer that contains the opener may have closed before this one, as when a form opens a
    // success message and closes.
    if (document.activeElement === document.body) this.findOpener()?.focus();
  }

  private findOpener(): HTMLElement | null | undefined {
    const { opener } = this;
    // A button that was disabled during its action has lost the focus to the page.
    return opener?.isConnected && opener !== document.body ? opener : this.below?.findOpener();
  }
}
