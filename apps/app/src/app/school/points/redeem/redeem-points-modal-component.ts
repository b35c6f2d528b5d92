/*
 * Lets the user fill a cart with rewards for one person and pay for them with points. The
 * component provides `RedeemCart` itself, so each opened modal starts with its own cart. Choices
 * in the select go into that cart, and `submit` waits for its checkout. The result then goes to
 * the opener through the overlay, or to a snack bar if the modal is already gone.
 */
import { DecimalPipe } from '@angular/common';
import { Component, DestroyRef, inject } from '@angular/core';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { RedeemCart } from './redeem-cart.ts';
import { RedeemMessages } from './redeem-messages.ts';

/** A student's balance and cart, with the button for redeeming the points. */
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
  /**
   * Read after the checkout has finished, because the modal may have been destroyed during the
   * wait.
   */
  private readonly destroyRef = inject(DestroyRef);
  private readonly overlay = inject(ModalOverlayRef);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  protected readonly cart = inject(RedeemCart);
  protected readonly messages = RedeemMessages;

  /** Clears the select after each choice, so that the same reward can be added again. */
  protected add(select: FormSelectComponent<unknown>): void {
    const id = select.value();
    // The select is typed as `unknown` and holds null once it has been cleared, so only a number
    // counts as a choice. The check is on the type, so an id of 0 would still be accepted.
    if (typeof id !== 'number') return;
    this.cart.addRewardItem(id);
    select.value.set(null);
  }

  /**
   * Closes without a result. A checkout that is already running goes on, which is why `submit` has
   * to handle a destroyed modal.
   */
  protected cancel(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }

  protected async submit(): Promise<void> {
    const result = await this.cart.checkout();
    // Without a result there is nothing to announce, so the modal stays open and the cart can be
    // changed.
    if (!result) return;
    // The points were redeemed, so show that even if the user has closed the cart meanwhile.
    if (this.destroyRef.destroyed) {
      this.snackBar.success(
        RedeemMessages.SUCCESS(result.pointsRedeemed, result.personDisplayName),
      );
    } else {
      // Here the opener receives the result, and this component shows no success text of its own.
      this.overlay.close(ModalOverlayActionType.SUBMIT, result);
    }
  }
}
