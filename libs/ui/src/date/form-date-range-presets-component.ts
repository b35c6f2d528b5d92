/*
 * Loads date ranges and offers them as buttons, either from an optional source or from the
 * built-in list. The loader first gets the source, keeps it in a signal for `add` and `manage`,
 * and then asks it for its presets. `shown` narrows the result to the requested IDs. Adding and
 * managing both go through `open` and load the list again afterwards.
 */
import { Component, computed, inject, input, output, resource, signal } from '@angular/core';
import { SystemAlertSnackBarService } from '../alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { DEFAULT_DATE_PRESETS } from '../date-range/default-date-presets.ts';
import {
  type DateRangePresetRecord,
  getPresetNameLabel,
  toDefaultPresetRecord,
} from '../date-range/date-preset-utils.ts';
import { injectCallRunner } from '../failure/inject-call-runner.ts';
import { SlLoadStatusComponent } from '../load-status/sl-load-status-component.ts';
import { DATE_RANGE_PRESETS, type DateRangePresetSource } from '../source/date-range-presets.ts';
import { SlSpinnerComponent } from '../spinner/sl-spinner-component.ts';
import { injectReload } from '../stream-manager/inject-reload.ts';
import { DateMessages } from './date-messages.ts';

/** Preset date ranges beside the calendar. A press selects one. */
@Component({
  selector: 'sl-form-date-range-presets',
  imports: [SlBtnComponent, SlLoadStatusComponent, SlSpinnerComponent],
  templateUrl: './form-date-range-presets-component.html',
  styleUrl: './form-date-range-presets-component.css',
})
export class FormDateRangePresetsComponent {
  readonly activePreset = input<DateRangePresetRecord | null>(null);
  /** The IDs of the presets to offer. An empty list offers all. */
  readonly customPresets = input<readonly DateRangePresetRecord['id'][]>();

  readonly presetClicked = output<DateRangePresetRecord>();

  protected readonly MESSAGE = DateMessages;
  protected readonly label = getPresetNameLabel;
  /**
   * Null if the app provides no source. The loader then falls back to the built-in presets.
   */
  private readonly loadSource = inject(DATE_RANGE_PRESETS, { optional: true });
  private readonly calls = injectCallRunner();
  private readonly snackBar = inject(SystemAlertSnackBarService);

  protected readonly presets = resource({
    // The source is stored before its presets are loaded, so it is known even if `load` fails. A
    // failure puts the resource into its error state and doesn't bring up the built-in presets. An
    // empty list from the source also stays empty, because `??` replaces only null and undefined.
    loader: async () => {
      const source = await this.loadSource?.();
      this.source.set(source);
      return (
        (await source?.load()) ?? DEFAULT_DATE_PRESETS.map(preset => toDefaultPresetRecord(preset))
      );
    },
  });
  private readonly reload = injectReload(this.presets);
  protected readonly source = signal<DateRangePresetSource | undefined>(undefined);
  /**
   * Reading the value of a resource in its error state throws, hence the check with `hasValue`.
   * The filter keeps the order of the loaded presets and ignores IDs that match none.
   */
  protected readonly shown = computed(() => {
    const ids = this.customPresets();
    const presets = this.presets.hasValue() ? this.presets.value() : [];
    return ids?.length ? presets.filter(({ id }) => ids.includes(id)) : presets;
  });

  /** If only some presets are offered, a new one would not appear. */
  protected readonly mayChange = computed(() => !this.customPresets()?.length);

  /**
   * An empty result means that nothing was added, so there is neither a reload nor a message. The
   * same happens if the source has no `add`.
   */
  protected add(): void {
    this.open(async () => {
      if (!(await this.source()?.add?.())) return;
      this.reload();
      this.snackBar.success(DateMessages.SUCCESS_PRESET_ADDED);
    });
  }

  /**
   * Unlike `add`, this reloads whatever the call returns, because the result doesn't tell whether
   * presets were changed.
   */
  protected manage(): void {
    this.open(async () => {
      await this.source()?.manage?.();
      this.reload();
    });
  }

  /** Prevents a double press from opening the dialog twice while its code loads. */
  private open(call: () => Promise<void>): void {
    if (this.calls.isRunning()) return;
    void this.calls.run(call, { failed: DateMessages.ERROR_PRESETS, onlyReads: true });
  }
}
