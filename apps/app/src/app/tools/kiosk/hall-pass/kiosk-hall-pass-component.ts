/*
 * Connects hall passes to the shared kiosk flow. The template hands one config to the flow
 * component, and the flow calls back through it: first for a pass the student may already have,
 * then for the types on offer. The toggle reports its value to KioskService, while the table's
 * visibility is read from KioskStorage, so this component keeps no copy of the setting.
 */
import { Component, computed, inject } from '@angular/core';
import { KioskPermissionsService } from '#app/shared/kiosk-setup/kiosk-permissions-service.ts';
import { KioskStorage } from '#app/shared/kiosk-setup/kiosk-storage.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { KioskFlowComponent } from '../flow/kiosk-flow-component.ts';
import type { KioskFlowConfig } from '../flow/kiosk-flow-config.ts';
import { KioskCategory } from '../kiosk-category.ts';
import { KioskMessages } from '../kiosk-messages.ts';
import { KioskService } from '../kiosk-service.ts';
import { KioskHallPassMessages as Messages } from './kiosk-hall-pass-messages.ts';
import { KioskHallPassService } from './kiosk-hall-pass-service.ts';
import { KioskHallPassTableComponent } from './kiosk-hall-pass-table-component.ts';

@Component({
  selector: 'sl-kiosk-hall-pass',
  imports: [FormToggleComponent, KioskFlowComponent, KioskHallPassTableComponent],
  template: `
    <sl-kiosk-flow [config]="config">
      <sl-form-toggle
        id="kiosk-hallpass-table-toggle"
        [label]="messages.SHOW_TABLE_TOGGLE_LABEL"
        [value]="showsTable()"
        (valueChange)="kiosk.setPreference('hallPassTableEnabled', $event)"
      />
      @if (showsTable()) {
        <sl-kiosk-hall-pass-table />
      }
    </sl-kiosk-flow>
  `,
})
export class KioskHallPassComponent {
  private readonly kiosks = inject(KioskPermissionsService);
  private readonly passes = inject(KioskHallPassService);
  private readonly storage = inject(KioskStorage);

  protected readonly kiosk = inject(KioskService);
  protected readonly messages = Messages;
  /**
   * An unset preference counts as off, so the table is not created until somebody turns it on.
   */
  protected readonly showsTable = computed(() => !!this.storage.get().hallPassTableEnabled);
  /**
   * Leaves takesSingleOfferAtOnce unset, so even a single type on offer waits for the student's
   * press.
   */
  protected readonly config: KioskFlowConfig = {
    category: KioskCategory.HALLPASS,
    texts: Messages,
    // KioskVisitService wraps this in repeatReading, which may call it up to three times for one
    // scan. It must therefore only read.
    intercept: person => this.passes.existingPassOf(person),
    sources: [
      {
        label: KioskMessages.CATEGORY_HALL_PASS,
        icon: 'sl-hallpass-menu',
        emptyTitle: Messages.EMPTY_TITLE,
        emptySubtitle: Messages.EMPTY_SUBTITLE,
        isEnabled: () => this.kiosks.isSwitchedOn('PASS_HALLPASS_KIOSK'),
        loadOffers: () => this.passes.loadOffers(),
      },
    ],
  };
}
