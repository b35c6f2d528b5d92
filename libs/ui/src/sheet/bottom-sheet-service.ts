import type { DialogRef } from '@angular/cdk/dialog';
import { Service, type Type, inject } from '@angular/core';
import { type LayerConfig, OverlayHost } from '../layer/overlay-host.ts';
import type { BottomSheetResult } from './bottom-sheet-event.ts';

/** Opens a component whose template contains an `sl-bottom-sheet`. */
@Service()
export class BottomSheetService {
  private readonly host = inject(OverlayHost);

  /** `closed` emits the result, or undefined after a press beside the sheet. */
  open<T, D = unknown>(
    component: Type<unknown>,
    config?: LayerConfig<D, BottomSheetResult<T>>,
  ): DialogRef<BottomSheetResult<T>> {
    return this.host.openSheet(component, config);
  }
}
