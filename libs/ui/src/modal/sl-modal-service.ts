import type { DialogRef } from '@angular/cdk/dialog';
import {
  Injector,
  PendingTasks,
  Service,
  type TemplateRef,
  type Type,
  type ViewContainerRef,
  inject,
} from '@angular/core';
import { Subject } from 'rxjs';

export interface SlModalOptions {
  readonly full?: boolean;
  readonly animation?: 'fade';
  /** Any CSS color. A variable from the design follows the color scheme. */
  readonly backgroundColor?: string;
  /** The data that the component reads from `DIALOG_DATA`. */
  readonly data?: unknown;
  /** As in `OverlayHost.openDialog`. */
  readonly isUnasked?: boolean;
}

/** An open modal. The component inside injects it to close itself. */
export class SlModal<T = unknown> {
  readonly onClosed = new Subject<T | undefined>();
  closed = false;

  close(value?: T): void {
    if (this.closed) return;
    this.closed = true;
    this.onClosed.next(value);
    this.onClosed.complete();
  }
}

/**
 * Covers the whole screen for a moment, for a celebration, a picture or an invitation. Only one
 * modal can be open, and it stays open when the page changes. The application's frame registers the
 * element that contains modals.
 */
@Service()
export class SlModalService {
  private readonly injector = inject(Injector);
  private readonly pendingTasks = inject(PendingTasks);

  private container: ViewContainerRef | undefined;
  private setReady!: () => void;
  private ready = this.waitForContainer();
  private active: SlModal | undefined;

  readonly onOpened = new Subject<{ modal: SlModal; options: SlModalOptions }>();
  readonly onClosed = new Subject<{ modal: SlModal; value: unknown }>();

  setModalContainer(container: ViewContainerRef): void {
    this.container = container;
    this.setReady();
  }

  clearModalContainer(container: ViewContainerRef): void {
    if (container !== this.container) return;
    this.container = undefined;
    this.ready = this.waitForContainer();
  }

  waitForModalContainerReady(): Promise<void> {
    return this.ready;
  }

  open<T>(template: TemplateRef<unknown>, options: SlModalOptions = {}): SlModal<T> {
    return this.show('open', template, options);
  }

  openComponent<T>(component: Type<unknown>, options: SlModalOptions = {}): SlModal<T> {
    return this.show('openComponent', component, options);
  }

  closeActiveModal(): void {
    this.active?.close();
  }

  private show<T>(
    method: string,
    content: TemplateRef<unknown> | Type<unknown>,
    options: SlModalOptions,
  ): SlModal<T> {
    const { container } = this;
    if (!container) {
      const call = `SlModalService.${method}()`;
      throw new Error(`SlModalService.setModalContainer() must be called before ${call}`);
    }
    this.closeActiveModal();
    const modal = new SlModal<T>();
    this.active = modal as SlModal;
    modal.onClosed.subscribe(value => this.onClosed.next({ modal: modal as SlModal, value }));
    this.pendingTasks.run(() => this.attach(modal as SlModal, content, container, options));
    this.onOpened.next({ modal: modal as SlModal, options });
    return modal;
  }

  /** Loads the code for modals on demand, since the first page doesn't need it. */
  private async attach(
    modal: SlModal,
    content: TemplateRef<unknown> | Type<unknown>,
    viewContainerRef: ViewContainerRef,
    { animation, backgroundColor, data, full, isUnasked }: SlModalOptions,
  ): Promise<void> {
    const { OverlayHost } = await import('../layer/overlay-host.ts');
    if (modal.closed) return;
    const layer: DialogRef = this.injector.get(OverlayHost).openDialog(content, {
      data,
      viewContainerRef,
      providers: [{ provide: SlModal, useValue: modal }],
      panelClass: ['sl-modal-pane', full ? 'full' : '', animation ?? ''].filter(Boolean),
      closeOnNavigation: false,
      isUnasked: !!isUnasked,
    });
    if (backgroundColor) layer.overlayRef.overlayElement.style.background = backgroundColor;
    modal.onClosed.subscribe(() => layer.close());
    layer.closed.subscribe(() => modal.close());
  }

  private waitForContainer(): Promise<void> {
    return new Promise(resolve => (this.setReady = resolve));
  }
}
