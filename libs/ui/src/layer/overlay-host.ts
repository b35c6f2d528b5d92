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
 * Puts content above the page. Every layer keeps the focus, gives it back, closes on Escape, Back and a
 * press outside, and goes when its page goes. The content finds its data in `DIALOG_DATA` and closes
 * itself through `DialogRef`, whose `closed` tells the result; it is undefined when nothing was chosen.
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
  /** Opened while the outlet "modal" showed something, with which they go. */
  private readonly aboveModal = new WeakSet<DialogRef>();

  constructor() {
    ignoreDoublePress();
    // The guards have agreed and the new page is not there yet: its own dialogs stay open.
    this.router.events.subscribe(event => {
      if (!(event instanceof GuardsCheckEnd && event.shouldActivate)) return;
      this.closeAll(layer => !this.isClosedBy(layer, event.urlAfterRedirects));
    });
  }

  /** In the middle of the screen. */
  openDialog<R, D = unknown>(content: LayerContent, config?: LayerConfig<D, R>): DialogRef<R> {
    return this.open(content, {
      panelClass: 'sl-dialog-pane',
      backdropClass: 'primary-overlay-backdrop-dark-blue',
      ...config,
    });
  }

  /** At the lower edge of the screen. */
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

  /** At the left edge of the screen, for navigation. */
  openDrawer<R, D = unknown>(content: LayerContent, config?: LayerConfig<D, R>): DialogRef<R> {
    return this.open(content, {
      positionStrategy: createGlobalPositionStrategy(this.injector).left('0').top('0'),
      panelClass: 'sl-drawer-pane',
      backdropClass: 'sl-backdrop-soft',
      height: '100%',
      ...config,
    });
  }

  /** Below `origin` and at least as wide, or above it where there is more room; on phones as a sheet. */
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
      // On touch screens a field with the focus would push the keyboard over the layer.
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

  /** A page stays the same while only its query, its fragment or the modal above it changes. */
  private placeOf(url: string) {
    const { [OverlayOutlet.MODAL]: modal, ...others } = this.router.parseUrl(url).root.children;
    return { page: String(new UrlTree(new UrlSegmentGroup([], others))), modal: modal?.toString() };
  }
}
