/*
 * Offers one button that opens the hall pass restrictions editor in a modal overlay, preset to the
 * no-party list type.
 */
import { Component, inject } from '@angular/core';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { HpmRestrictionsEditComponent } from '../school/hall-pass/restrictions/hpm-restrictions-edit-component.ts';

@Component({
  selector: 'sl-kit-restriction-list',
  imports: [SlBtnComponent],
  template: `<sl-btn variant="outlined" (pressed)="open()"
    >Edit a new no-party list, signed in</sl-btn
  >`,
})
export class KitRestrictionListComponent {
  private readonly overlays = inject(ModalOverlayService);

  protected open(): void {
    // Carries just the list type and no id of an existing list, in line with the button's promise
    // of a new one.
    const data = { listType: MembershipListType.NO_PARTY };
    this.overlays.open(HpmRestrictionsEditComponent, { data });
  }
}
