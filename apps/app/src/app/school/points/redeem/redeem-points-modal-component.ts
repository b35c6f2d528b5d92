import { DecimalPipe } from '@angular/common';
import { Component, DestroyRef, inject } from '@angular/core';
import { SystemAlertComponent, SystemAlertSnackBarService } from '#ui/alert';
import { SlBtnComponent } from '#ui/button';
import { SlEmptyStateComponent } from '#ui/empty-state';
import { SlIconComponent } from '#ui/icon';
import { SlLoadStatusComponent } from '#ui/load-status';
import { ModalOverlayActionType, ModalOverlayRef, SlOverlayPrimaryComponent } from '#ui/overlay';
import { FormSelectComponent } from '#ui/select';
import { RedeemCart } from './redeem-cart.ts';
import { RedeemMessages } from './redeem-messages.ts';

/** A student's balance, their cart of rewards and the checkout. */
@Component({
  selector: 'sl-redeem-points-modal',
  imports: [
    DecimalPipe,
    FormSelectComponent,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlIconComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SystemAlertComponent,
  ],
  providers: [RedeemCart],
  templateUrl: './redeem-points-modal-component.html',
  styleUrl: './redeem-points-modal-component.css',
})
export class RedeemPointsModalComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly overlay = inject(ModalOverlayRef);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  protected readonly cart = inject(RedeemCart);
  protected readonly messages = RedeemMessages;

  /** The select is emptied again, so that the same reward can be chosen a second time. */
  protected add(select: FormSelectComponent<unknown>): void {
    const id = select.value();
    if (typeof id !== 'number') return;
    this.cart.addRewardItem(id);
    select.value.set(null);
  }

  protected cancel(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }

  protected async submit(): Promise<void> {
    const result = await this.cart.checkout();
    if (!result) return;
    // If the cart was closed meanwhile, the user must still learn that the points are spent.
    if (this.destroyRef.destroyed) {
      this.snackBar.success(
        RedeemMessages.SUCCESS(result.pointsRedeemed, result.personDisplayName),
      );
    } else {
      this.overlay.close(ModalOverlayActionType.SUBMIT, result);
    }
  }
}
