/*
 * Draws the switch and the button, and passes their events on to the `AutoRefresh` object that the
 * dashboard supplies. The component keeps no on/off state of its own: the checkbox shows the
 * object's `isOn`, and a change calls its `toggle`. The button calls `refresh` directly, whether
 * the switch is on or off. While `loading` is set, the switch is disabled and the button shows its
 * loading state.
 */
import { Component, booleanAttribute, inject, input } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { AutoRefreshMessages } from '../auto-refresh-messages.ts';
import type { AutoRefresh } from '../create-auto-refresh.ts';

/** The auto-refresh switch and the refresh button in a dashboard's toolbar. */
@Component({
  selector: 'sl-refresh-controls',
  imports: [FormCheckboxComponent, SlBtnComponent],
  template: `
    @if (!(hideSwitchOnPhones() && isMobileView())) {
      <sl-form-checkbox
        [attr.id]="idOf('auto-refresh')"
        [checked]="control().isOn()"
        [disabled]="loading()"
        (checkedChange)="control().toggle()"
      >
        {{ messages.AUTO_REFRESH }}
      </sl-form-checkbox>
    }
    <sl-btn
      icon="refresh"
      size="small"
      [variant]="iconOnly() || isMobileView() ? 'icon' : 'text'"
      [id]="idOf('refresh')"
      [canGrow]="false"
      [loading]="loading()"
      (pressed)="control().refresh()"
    >
      {{ messages.REFRESH }}
    </sl-btn>
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      gap: 0.5rem;
      white-space: nowrap;
    }
  `,
})
export class RefreshControlsComponent {
  readonly control = input.required<AutoRefresh>();
  readonly loading = input(false);
  /**
   * Removes just the switch, and just in the mobile view. Refreshing that is already on continues,
   * because the timer belongs to `control`.
   */
  readonly hideSwitchOnPhones = input(false, { transform: booleanAttribute });
  /** Hides the words in a crowded toolbar. Phones never show them. */
  readonly iconOnly = input(false, { transform: booleanAttribute });
  /** Names the controls for analytics: "hallpass-dashboard-click" gives "hallpass-dashboard-click-refresh". */
  readonly idPrefix = input<string>();

  protected readonly messages = AutoRefreshMessages;
  protected readonly isMobileView = inject(MediaService).isMobileView;

  /**
   * Gives undefined when no prefix is set, so the checkbox then has no `id` attribute.
   */
  protected idOf(name: string): string | undefined {
    return this.idPrefix() && `${this.idPrefix()}-${name}`;
  }
}
