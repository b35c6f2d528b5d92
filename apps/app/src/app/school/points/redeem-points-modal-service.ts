import { Service, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { PeopleSelectorPerson } from '#app/shared/people-selector/people-selector-person.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import {
  SystemAlertModalHangTime,
  SystemAlertModalType,
} from '#ui/alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { PointsRewardSelector } from './points-selectors.ts';
import type { RedeemPointsData, RedeemPointsResult } from './redeem/redeem-cart.ts';
import { RedeemMessages } from './redeem/redeem-messages.ts';

/** Opens the steps for redeeming points: choosing a student, and the cart. */
@Service()
export class RedeemPointsModalService {
  private readonly modals = inject(SystemAlertModalService);
  private readonly overlays = inject(ModalOverlayService);
  private readonly selector = inject(PeopleSelectorService);

  /** Asks for the student first. Without a reward, the cart is empty. */
  openPeopleSelector(reward?: { readonly id: number; readonly name: string }): Promise<boolean> {
    const options = reward ? { title: reward.name, data: { id: reward.id } } : { data: {} };
    return this.selector.open(PointsRewardSelector, 'redeem', options);
  }

  /** Resolves to whether points were redeemed, after the cart and its message have closed. */
  async openModal(
    person: PeopleSelectorPerson,
    rewardItemIds: readonly number[],
  ): Promise<boolean> {
    const { RedeemPointsModalComponent } =
      await import('./redeem/redeem-points-modal-component.ts');
    const data: RedeemPointsData = { person, rewardItemIds };
    const { afterClosed } = this.overlays.open<RedeemPointsResult>(RedeemPointsModalComponent, {
      data,
      disposeOnNavigation: false,
    });
    const result = (await firstValueFrom(afterClosed, { defaultValue: undefined }))?.data;
    if (!result) return false;

    const { closed } = await this.modals.open({
      modalType: SystemAlertModalType.SUCCESS,
      hangTime: SystemAlertModalHangTime.LONG,
      heading: RedeemMessages.MODAL_TITLE,
      message: RedeemMessages.SUCCESS(result.pointsRedeemed, result.personDisplayName),
    });
    await firstValueFrom(closed, { defaultValue: undefined });
    return true;
  }
}
