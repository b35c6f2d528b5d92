/*
 * Shows a switch and saves each flip, after a confirmation if the caller wants one for that
 * direction. `change` puts the new value into the draft at once, then either resets it when the
 * user declines or saves it. Listeners hear of the new value only after the save has succeeded, so
 * a declined or refused flip stays silent.
 */
import {
  ChangeDetectorRef,
  Component,
  DestroyRef,
  booleanAttribute,
  inject,
  input,
  output,
} from '@angular/core';
import type { SettingKeyOf } from '#domain/setting/sorla-settings.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { createSettingDraft } from './create-setting-draft.ts';
import { SettingRowMessages } from './setting-row-messages.ts';

/** Switches a setting of the current Sorla on and off. It is saved at once. */
@Component({
  selector: 'sl-setting-toggle',
  imports: [FormToggleComponent],
  template: `
    <sl-form-toggle
      [id]="id()"
      [isTracked]="!needsWarning(!draft.value())"
      [label]="label()"
      [secondaryLabel]="subtitle()"
      [tooltip]="helpTooltip()"
      [disabled]="disabled()"
      [value]="draft.value()"
      (valueChange)="change($event)"
    />
  `,
})
export class SettingToggleComponent {
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly destroyRef = inject(DestroyRef);
  private readonly modals = inject(SystemAlertModalService);

  readonly setting = input.required<SettingKeyOf<boolean>>();
  readonly label = input.required<string>();
  readonly subtitle = input<string>();
  readonly helpTooltip = input<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Names the switch for analytics and tests. */
  readonly id = input<string>();
  /** Asks for confirmation first. */
  readonly showWarning = input<boolean | 'onEnable' | 'onDisable'>(false);
  readonly warningTitle = input('');
  readonly warningBody = input('');

  /** Emits the new value once it is saved. */
  readonly valueChange = output<boolean>();

  protected readonly draft = createSettingDraft<boolean>(this.setting, false);

  protected async change(value: boolean): Promise<void> {
    this.draft.value.set(value);
    // Renders the new value first. Otherwise reverting it would look like no change and leave the
    // switch flipped.
    this.changeDetector.detectChanges();
    // The dialog opens only if this direction needs it, and nothing is saved while it waits for an
    // answer.
    if (this.needsWarning(value) && !(await this.isConfirmed(value))) {
      this.draft.reset();
    } else if ((await this.draft.save()) && !this.destroyRef.destroyed) {
      this.valueChange.emit(value);
    }
  }

  /**
   * With `onEnable`, switching on (`true`) matches and asks, while switching off looks for
   * `onDisable` and doesn't. The default `false` matches neither.
   */
  protected needsWarning(value: boolean): boolean {
    const when = this.showWarning();
    return when === true || when === (value ? 'onEnable' : 'onDisable');
  }

  /**
   * The confirming button names the direction of the flip, so it reads differently for on and off.
   */
  private isConfirmed(value: boolean): Promise<boolean> {
    return this.modals.confirm({
      modalType: SystemAlertModalType.WARNING,
      heading: this.warningTitle(),
      message: this.warningBody(),
      confirmActionBtn: value ? SettingRowMessages.ENABLE : SettingRowMessages.DISABLE,
      closeBtn: SettingRowMessages.CANCEL,
    });
  }
}
