/*
 * Opens the editor or the list of presets and waits until the user is done. Adding resolves to the
 * new preset, and managing resolves to nothing once the list is closed.
 */
import { Service, inject } from '@angular/core';
import { lastValueFrom } from 'rxjs';
import type { DateRangePresetRecord } from '#ui/date-range';
import { ModalOverlayService } from '#ui/overlay';
import { DatePresetsEditModalService } from './date-presets-edit-modal-service.ts';
import { DatePresetsListComponent } from './date-presets-list-component.ts';

/** The overlays that a date range picker opens. */
@Service()
export class DatePresetsOverlays {
  private readonly editModal = inject(DatePresetsEditModalService);
  private readonly overlays = inject(ModalOverlayService);

  async add(): Promise<DateRangePresetRecord | undefined> {
    const change = await this.editModal.openEditModal();
    return change?.action === 'create' ? change.data : undefined;
  }

  async manage(): Promise<void> {
    const { afterClosed } = this.overlays.open(DatePresetsListComponent);
    // The default value keeps the promise from rejecting if the overlay completes without emitting
    // a result.
    await lastValueFrom(afterClosed, { defaultValue: undefined });
  }
}
