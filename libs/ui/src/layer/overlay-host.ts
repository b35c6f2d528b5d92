import { Dialog, type DialogConfig, type DialogRef } from '@angular/cdk/dialog';
import { BreakpointObserver } from '@angular/cdk/layout';
import {
  type ConnectedPosition,
  createFlexibleConnectedPositionStrategy,
  createGlobalPositionStrategy,
  createRepositionScrollStrategy,
} from '@angular/cdk/overlay';
import { Injector, Service, type TemplateRef, type Type, inject } from '@angular/core';
import { GuardsCheckEnd, Router, UrlSegmentGroup, UrlTree } from '@angular/router';
import { BackStack } from '../back/back-stack.ts';
import { MediaService } from '../media/media-service.ts';
import { OverlayOutlet } from '../outlet/overlay-outlet.ts';
import { ignoreDoublePress } from './ignore-double-press.ts';
import { LayerContainer } from './layer-container.ts';

type LayerContent = Type<unknown> | TemplateRef<unknown>;
export type LayerConfig<D = unknown, R = unknown> = Pick<
  DialogConfig<D, DialogRef<R>>,
  keyof DialogConfig
>;

const below: ConnectedPosition = {
  originX: 'start',
  originY: 'bottom',
  overlayX: 'start',
  overlayY: 'top',
  offsetY: 4,
};
const above: ConnectedPosition = {
  originX: 'start',
  originY: 'top',
  overlayX: 'start',
  overlayY: 'bottom',
  offsetY: -4,
};
const POPOVER_POSITIONS: ConnectedPosition[] = [
  below,
  above,
  { ...below, originX: 'end', overlayX: 'end' },
  { ...above, originX: 'end', overlayX: 'end' },
];

/**
 * Opens content above the page. Every layer traps the focus and restores it, closes on Escape, Back
 * and a press outside, and closes together with its page. The content reads its data from
 * `DIALOG_DATA` and closes itself with `DialogRef`, whose `closed` emits the result, or undefined
 * if nothing was chosen.
 */
@Service()
export class OverlayHost {
  private readonly backStack = inject(BackStack);
  private readonly dialog = inject(Dialog);
  private readonly breakpoints = inject(BreakpointObserver);
  private readonly media = inject(MediaService);
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly staying = new WeakSet<DialogRef>();
  /**
   * The layers that were opened while the outlet "modal" had content. They close together with it.
   */
  private readonly aboveModal = new WeakSet<DialogRef>();
  private readonly hasPressedClosedLayer = ignoreDoublePress();

  constructor() {
    // At this moment the guards have agreed and the new page doesn't exist yet, so the new page's
    // own dialogs stay open.
    this.router.events.subscribe(event => {
      if (!(event instanceof GuardsCheckEnd && event.shouldActivate)) return;
      this.closeAll(layer => !this.isClosedBy(layer, event.urlAfterRedirects));
    });
  }

  /**
   * Opens in the middle of the screen. Set `isUnasked` for a message that appears by itself: keys
   * and presses that were meant for the page then don't answer it.
   */
  openDialog<R, D = unknown>(
    content: LayerContent,
    { isUnasked, ...config }: LayerConfig<D, R> & { readonly isUnasked?: boolean } = {},
  ): DialogRef<R> {
    const layer = this.open<R, D>(content, {
      panelClass: 'sl-dialog-pane',
      backdropClass: 'primary-overlay-backdrop-dark-blue',
      ...(isUnasked && { autoFocus: 'dialog' }),
      ...config,
    });
    if (isUnasked) {
      const { backdropElement, hostElement, overlayElement } = layer.overlayRef;
      for (const element of [backdropElement, overlayElement]) element?.classList.add('sl-unasked');
      // Users who answer one message after the other would press what lies beneath the next one.
      if (this.hasPressedClosedLayer()) hostElement.classList.add('sl-unasked-next');
    }
    return layer;
  }

  /** Opens at the bottom edge of the screen. */
  openSheet<R, D = unknown>(content: LayerContent, config?: LayerConfig<D, R>): DialogRef<R> {
    return this.open(content, {
      positionStrategy: createGlobalPositionStrategy(this.injector)
        .centerHorizontally()
        .bottom('0'),
      panelClass: 'sl-sheet-pane',
      backdropClass: 'primary-overlay-backdrop-dark-blue',
      ...config,
    });
  }

  /** Opens at the left edge of the screen, for navigation. */
  openDrawer<R, D = unknown>(content: LayerContent, config?: LayerConfig<D, R>): DialogRef<R> {
    return this.open(content, {
      positionStrategy: createGlobalPositionStrategy(this.injector).left('0').top('0'),
      panelClass: 'sl-drawer-pane',
      backdropClass: 'sl-backdrop-soft',
      height: '100%',
      ...config,
    });
  }

  /**
   * Opens below `origin` with at least its width, or above it if there is more room. On phones, it
   * opens as a sheet.
   */
  openPopover<R, D = unknown>(
    origin: HTMLElement,
    content: LayerContent,
    config?: LayerConfig<D, R>,
  ): DialogRef<R> {
    if (this.media.isMobileView()) return this.openSheet(content, config);

    return this.open(content, {
      positionStrategy: createFlexibleConnectedPositionStrategy(this.injector, origin)
        .withPositions(POPOVER_POSITIONS)
        .withViewportMargin(8)
        .withGrowAfterOpen()
        .withPush(),
      scrollStrategy: createRepositionScrollStrategy(this.injector),
      panelClass: 'sl-popover-pane',
      backdropClass: 'cdk-overlay-transparent-backdrop',
      minWidth: origin.offsetWidth,
      minHeight: 1, // where there is less room than it needs, it scrolls
      ...config,
    });
  }

  /** Closes every layer, the last one first, without a result. */
  closeAll(except?: (layer: DialogRef) => boolean): void {
    for (const layer of [...this.dialog.openDialogs].reverse()) {
      if (!except?.(layer)) layer.close();
    }
  }

  /** Whether a navigation to `url` would close the layer. */
  isClosedBy(layer: DialogRef, url: string): boolean {
    const from = this.placeOf(this.router.url);
    const to = this.placeOf(url);
    const isLeft = from.page !== to.page || (from.modal !== to.modal && this.aboveModal.has(layer));
    return isLeft && !this.staying.has(layer);
  }

  private open<R, D>(content: LayerContent, config: LayerConfig<D, R>): DialogRef<R> {
    const layer = this.dialog.open<R, D>(content, {
      container: LayerContainer,
      // On touch screens, focusing a field would open the keyboard above the layer.
      autoFocus: this.breakpoints.isMatched('(pointer: coarse)') ? 'dialog' : 'first-tabbable',
      ...config,
      closeOnNavigation: false,
    });
    if (config.closeOnNavigation === false) this.staying.add(layer as DialogRef);
    if (this.placeOf(this.router.url).modal) this.aboveModal.add(layer as DialogRef);
    this.backStack.set(layer, config.disableClose ? undefined : () => layer.close());
    layer.closed.subscribe(() => this.backStack.delete(layer));
    return layer;
  }

  /** The page stays the same if only its query, its fragment or the modal above it changes. */
  private placeOf(url: string) {
    const { [OverlayOutlet.MODAL]: modal, ...others } = this.router.parseUrl(url).root.children;
    return { page: String(new UrlTree(new UrlSegmentGroup([], others))), modal: modal?.toString() };
  }
}
