/*
 * Lists the presets, lets the user switch them on and off and opens the editor for them. The list
 * is loaded once through a resource that bypasses the cache. After that, changes from the editor
 * and from the switches are applied to the loaded list by the same method, so no second request is
 * needed. While a switch is being saved, its preset is in the busy set.
 */
import { Component, inject, resource, signal } from '@angular/core';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import {
  type DateRangePresetRecord,
  getPresetNameLabel,
} from '#ui/date-range/date-preset-utils.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { injectRendered } from '#ui/toggle/inject-rendered.ts';
import { updateListCache } from '#app/core/cache/update-list-cache.ts';
import {
  type DatePresetChange,
  DatePresetsEditModalService,
} from './date-presets-edit-modal-service.ts';
import { DatePresetsListMessages as messages } from './date-presets-messages.ts';
import { DateRangePresetsService } from './date-range-presets-service.ts';

/**
 * All date ranges of the Sorla. Each can be switched off, and the Sorla's own ranges can be edited.
 */
@Component({
  selector: 'sl-sm-date-presets',
  imports: [
    FormToggleComponent,
    SlBtnComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SlSpinnerComponent,
  ],
  templateUrl: './date-presets-list-component.html',
  styleUrl: './date-presets-list-component.css',
})
export class DatePresetsListComponent {
  private readonly calls = injectCallRunner();
  private readonly editModal = inject(DatePresetsEditModalService);
  private readonly rendered = injectRendered();
  private readonly overlay = inject(ModalOverlayRef);
  private readonly service = inject(DateRangePresetsService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  protected readonly messages = messages;
  protected readonly getNameLabel = getPresetNameLabel;
  /**
   * Revalidating skips the cache, so the manager starts from the stored state and sees what
   * colleagues have changed.
   */
  protected readonly presets = resource({
    loader: () => this.service.fetchPresets({ revalidate: true }),
  });
  /** The presets whose switches are being saved. They already show the new state. */
  protected readonly busy = signal<ReadonlySet<DateRangePresetRecord['id']>>(new Set());

  /** Without a preset, the editor creates one. */
  protected async openEditModal(preset?: DateRangePresetRecord): Promise<void> {
    // The ID is a number or a text in the record, but the editor expects a number. Without a
    // preset, the argument stays undefined, which makes the editor create one.
    const change = await this.editModal.openEditModal(preset && Number(preset.id));
    // The user closed the editor without a change, so there is nothing to show or confirm.
    if (!change) return;
    this.show(change);
    this.snackBar.success(messages.SNACKBAR_SUCCESS[change.action]);
  }

  protected async clickToggleActive(preset: DateRangePresetRecord): Promise<void> {
    const { id, active } = preset;
    // The message is chosen from the old state: a preset that was active has been switched off
    // once the call succeeds.
    const done = active
      ? messages.SNACKBAR_TOGGLE_DEACTIVE_SUCCESS
      : messages.SNACKBAR_TOGGLE_ACTIVE_SUCCESS;
    // The focused element has to be remembered before the switch is disabled, since the focus is
    // gone afterwards.
    const pressed = document.activeElement as HTMLElement | null;
    const toggle = async () => {
      // A signal compares by identity, so the set is copied. Changing it in place would notify
      // nobody.
      this.busy.update(ids => new Set(ids).add(id));
      try {
        await this.service.toggleActive(preset);
        // The list changes only after the backend has accepted the new state. If the call fails,
        // this line is skipped and the preset keeps its old state.
        this.show({ action: 'update', data: { id, active: !active } });
        this.snackBar.default(done);
      } finally {
        // A switch ignores a value equal to the last one it was given, so wait until it has the new
        // one.
        await this.rendered();
        // Removes just this ID, because other switches can still be saving at the same time.
        this.busy.update(ids => new Set([...ids].filter(one => one !== id)));
      }
    };
    await this.calls.run(toggle, { failed: messages.TOGGLE_ERROR });
    // The browser removes the focus from a switch that gets disabled.
    await this.rendered();
    // The focus goes back only if nothing else has it. If the user has moved on to another control
    // meanwhile, it stays there.
    if (document.activeElement === document.body) pressed?.focus();
  }

  protected cancel(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }

  private show(change: DatePresetChange): void {
    // While the list has no value yet, it stays undefined instead of turning into a list with a
    // single entry.
    this.presets.update(presets => presets && updateListCache(change, presets));
  }
}
