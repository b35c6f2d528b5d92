/*
 * Translates an overlay's config into a dialog and gives out its `ModalOverlayRef`. The handle is
 * created while the dialog opens, so that the component can inject it, and is then read back for
 * the opener. Unsaved changes are looked up by the dialog's ref, and the handle asks about them
 * before it dismisses the overlay.
 */
import { Injector, Service, type Type, type ViewContainerRef, inject } from '@angular/core';
import { BackStack } from '../back/back-stack.ts';
import { OverlayHost } from '../layer/overlay-host.ts';
import { UnsavedChanges } from '../leave/unsaved-changes.ts';
import { MODAL_OVERLAY_DEFAULT_CONFIG, type ModalOverlayConfig } from './modal-overlay-config.ts';
import { ModalOverlayRef, type ModalOverlayResult } from './modal-overlay-ref.ts';

/**
 * Opens editors and details above the page. Most of them use an `sl-overlay-primary` as their
 * frame.
 */
@Service()
export class ModalOverlayService {
  private readonly backStack = inject(BackStack);
  private readonly changes = inject(UnsavedChanges);
  private readonly host = inject(OverlayHost);
  private readonly injector = inject(Injector);

  open<T = unknown, A = unknown>(
    component: Type<unknown>,
    config?: ModalOverlayConfig,
    viewContainerRef?: ViewContainerRef,
  ): ModalOverlayRef<T, A> {
    const { backdrop, data, disposeOnNavigation, hasBackdrop, minHeight, panelClass } = {
      ...MODAL_OVERLAY_DEFAULT_CONFIG,
      ...config,
    };
    const layer = this.host.openDialog<ModalOverlayResult<T>>(component, {
      data,
      hasBackdrop,
      backdropClass: backdrop,
      closeOnNavigation: disposeOnNavigation,
      minHeight,
      panelClass: ['sl-overlay-pane', ...[panelClass ?? []].flat()],
      // A press beside the overlay must not lose what was typed. The overlay's handle decides about
      // the other ways of closing it.
      disableClose: true,
      injector: viewContainerRef?.injector ?? this.injector,
      ...(viewContainerRef && { viewContainerRef }),
      // A callback, because the handle needs the dialog's ref, which exists only once opening has
      // begun. The handle gets the bare `config`, as it reads just `beforeCloseSuccess`, which has
      // no default.
      providers: ref => [
        {
          provide: ModalOverlayRef,
          useValue: new ModalOverlayRef(ref, config ?? {}, {
            mayClose: isBack => this.changes.mayClose(ref, isBack),
            release: () => this.changes.release(ref),
          }),
        },
      ],
    });
    // `componentRef` is set because `component` is a class. A dialog made from a template has
    // none.
    const overlay = layer.componentRef!.injector.get<ModalOverlayRef<T, A>>(ModalOverlayRef);
    // `back()` reads its handler at each press, so one that `disableEscape` sets later takes
    // effect.
    this.backStack.set(layer, () => overlay.back());
    return overlay;
  }
}
