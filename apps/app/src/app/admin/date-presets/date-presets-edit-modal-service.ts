import { Service, inject } from '@angular/core';
import { firstValueFrom, map } from 'rxjs';
import type { DateRangePresetRecord } from '#ui/date-range/date-preset-utils.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import type { ListChange } from '#app/core/cache/update-list-cache.ts';
import { DatePresetsEditComponent } from './date-presets-edit-component.ts';

/** The preset that the user has saved or deleted. */
export type DatePresetChange = ListChange<DateRangePresetRecord>;

@Service()
export class DatePresetsEditModalService {
  private readonly overlays = inject(ModalOverlayService);

  /**
   * Opens the editor. Without an ID, it creates a preset. Resolves to undefined if the user closes
   * it without a change.
   */
  openEditModal(id?: number): Promise<DatePresetChange | undefined> {
    const { afterClosed } = this.overlays.open<DatePresetChange>(DatePresetsEditComponent, {
      data: { id },
      disposeOnNavigation: false,
    });
    return firstValueFrom(afterClosed.pipe(map(({ data }) => data)), { defaultValue: undefined });
  }
}
