import { Component, computed, inject, signal } from '@angular/core';
import { SorlaFacade } from '#app/session';
import { KioskPermissionsService } from '#app/shared/kiosk-setup';
import { passEndingRules } from '#domain/hall-pass';
import type { HallPassType } from '#generated/hall_pass';
import { SystemAlertSnackBarService } from '#ui/alert';
import { SlBtnComponent } from '#ui/button';
import { SlEmptyStateComponent } from '#ui/empty-state';
import { SlIconComponent } from '#ui/icon';
import { getImageUrl } from '#ui/asset';
import { SlLoadStatusComponent } from '#ui/load-status';
import { ModalOverlayActionType, ModalOverlayService } from '#ui/overlay';
import { SlSortHeaderComponent, type Sort, sortRows } from '#ui/sort';
import { FormToggleComponent } from '#ui/toggle';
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
    save: ({ restriction, ...type }) => this.hallPasses.updateHallPassType(type),
    failed: Messages.SNACK_UPDATE_FAIL,
    succeeded: Messages.SNACK_UPDATE_SUCCESS,
  });

  protected readonly types = computed(() => {
    const types = this.table.rows();
    return types && sortRows(types, this.sort());
  });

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

  /** Without an ID the editor creates a type. */
  protected edit(id?: number): void {
    const editor = this.overlays.open<HallPassType>(HpmTypesEditComponent, { data: { id } });
    editor.afterClosed.subscribe(({ type, data }) => {
      const outcome = OUTCOMES[type];
      if (!outcome) return;
      this.snackBar.success(outcome);
      if (type === ModalOverlayActionType.CREATE) this.table.add(data!);
      this.table.source.reload();
    });
  }
}
