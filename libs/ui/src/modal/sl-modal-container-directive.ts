import { DestroyRef, Directive, ViewContainerRef, inject } from '@angular/core';
import { SlModalService } from './sl-modal-service.ts';

/** Marks the place in the app's frame where modals live. */
@Directive({ selector: '[slModalContainer]', exportAs: 'slModalContainer' })
export class SlModalContainerDirective {
  private readonly container = inject(ViewContainerRef);

  constructor() {
    const modals = inject(SlModalService);
    modals.setModalContainer(this.container);
    inject(DestroyRef).onDestroy(() => modals.clearModalContainer(this.container));
  }

  isOpen(): boolean {
    return this.container.length > 0;
  }
}
