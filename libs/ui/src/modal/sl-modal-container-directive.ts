/*
 * Lends its host's view container to `SlModalService` from construction until destruction, so that
 * modals can be opened meanwhile.
 */
import { DestroyRef, Directive, ViewContainerRef, inject } from '@angular/core';
import { SlModalService } from './sl-modal-service.ts';

/** Marks the element in the application's frame that contains modals. */
@Directive({ selector: '[slModalContainer]', exportAs: 'slModalContainer' })
export class SlModalContainerDirective {
  private readonly container = inject(ViewContainerRef);

  constructor() {
    const modals = inject(SlModalService);
    modals.setModalContainer(this.container);
    // If another instance has registered its container by then, that one stays, since the service
    // ignores a container it doesn't hold.
    inject(DestroyRef).onDestroy(() => modals.clearModalContainer(this.container));
  }

  isOpen(): boolean {
    return this.container.length > 0;
  }
}
