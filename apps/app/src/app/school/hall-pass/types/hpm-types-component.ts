import { Component, ElementRef, afterRenderEffect, computed, inject, signal } from '@angular/core';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { KioskPermissionsService } from '#app/shared/kiosk-setup/kiosk-permissions-service.ts';
import { passEndingRules } from '#domain/hall-pass/hall-pass-rules.ts';
import type { HallPassType } from '#generated/hall_pass';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { SlSortHeaderComponent, type Sort } from '#ui/sort/sl-sort-header-component.ts';
import { sortRows } from '#ui/sort/sort-rows.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { createSwitchableRows } from '../create-switchable-rows.ts';
import { HallPassService } from '../hall-pass-service.ts';
import { HpmTypesEditComponent } from './hpm-types-edit-component.ts';
import { HpmTypesTableMessages as Messages } from './hpm-types-messages.ts';

const OUTCOMES: Partial<Record<ModalOverlayActionType, string>> = {
  [ModalOverlayActionType.CREATE]: Messages.SNACK_CREATE_SUCCESS,
  [ModalOverlayActionType.SUBMIT]: Messages.SNACK_UPDATE_SUCCESS,
  [ModalOverlayActionType.DELETE]: Messages.SNACK_DELETE_SUCCESS,
};

/** Every pass type, active or not. */
@Component({
  selector: 'sl-hpm-types',
  imports: [
    FormToggleComponent,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlIconComponent,
    SlLoadStatusComponent,
    SlSortHeaderComponent,
  ],
  templateUrl: './hpm-types-component.html',
  styleUrls: ['../hpm-page.css', '../hpm-table.css'],
  styles: `
    img {
      display: block;
      width: 2.25rem;
      border-radius: var(--sl-radius-medium);
    }
    .rules span {
      margin-right: 0.75rem;
    }
    .off {
      opacity: 0.25;
    }
    @media (width < 37.5em) {
      .rules {
        display: none;
      }
    }
  `,
})
export class HpmTypesComponent {
  private readonly hallPasses = inject(HallPassService);
  private readonly kiosk = inject(KioskPermissionsService);
  private readonly overlays = inject(ModalOverlayService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly sorla = inject(SorlaFacade);

  protected readonly messages = Messages;
  protected readonly sort = signal<Sort | undefined>(undefined);
  protected readonly table = createSwitchableRows<HallPassType>({
    load: () => this.hallPasses.getHallPassTypes(),
    get: id => this.hallPasses.getHallPassType(id),
    save: ({ restriction, membershipList, ...type }) => this.hallPasses.updateHallPassType(type),
    failed: Messages.SNACK_UPDATE_FAIL,
    succeeded: Messages.SNACK_UPDATE_SUCCESS,
  });

  protected readonly types = computed(() => {
    const types = this.table.rows();
    return types && sortRows(types, this.sort());
  });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let newRow: Element | null = null;
    // A new type appears at the top. The reload moves it to its place, which may be out of view.
    afterRenderEffect(() => {
      if (this.table.source.isLoading()) newRow = host.querySelector('.glow');
      else newRow?.scrollIntoView({ block: 'center' });
    });
  }

  protected imageOf({ asset }: HallPassType): string {
    return asset ? getImageUrl(asset, ['studio', 'bannerlibpreview']) : '';
  }

  protected rulesOf(type: HallPassType) {
    const { endsManually } = passEndingRules(type, key => this.sorla.getSetting(key));
    const rule = (icon: string, isOn: boolean, on: string, off: string) => ({
      icon,
      isOn,
      label: isOn ? on : off,
    });
    const kiosk = rule('sl-kiosk', type.availableInKiosk, Messages.IN_KIOSK, Messages.NOT_IN_KIOSK);
    return [
      ...(this.kiosk.isKioskFeatureEnabled() ? [kiosk] : []),
      rule('sl-auto-end', !endsManually, Messages.AUTOMATICALLY_ENDED, Messages.MANUALLY_ENDED),
      rule(
        'sl-student-filled',
        type.selfIssue,
        Messages.STUDENT_CREATED,
        Messages.NOT_STUDENT_CREATED,
      ),
    ];
  }

  /** Without an ID, the editor creates a type. */
  protected edit(id?: number): void {
    const editor = this.overlays.open<HallPassType>(HpmTypesEditComponent, { data: { id } });
    editor.afterClosed.subscribe(({ type, data }) => {
      const outcome = OUTCOMES[type];
      if (!outcome) return;
      this.snackBar.success(outcome);
      if (type === ModalOverlayActionType.CREATE) this.table.add(data!);
      this.table.reload();
    });
  }
}
