/*
 * Asks for the name of a new partner and adds it through `SmDataService`, which then reloads the
 * list behind the partner select. The submit button stands in the footer, outside the form
 * element, and is tied to it by the form's ID, so the button and the Enter key both end in `save`.
 * The overlay closes only after the partner is saved.
 */
import { Component, inject, signal } from '@angular/core';
import { FormField, form, pattern, required, submit } from '@angular/forms/signals';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SmDataService } from '../sm-data-service.ts';
import { SorlaFormMessages as messages } from './sorla-form-messages.ts';

/** Adds a partner. */
@Component({
  selector: 'sl-partner-form',
  imports: [FormField, FormTextInputComponent, SlBtnComponent, SlOverlayPrimaryComponent],
  template: `
    <sl-overlay-primary
      size="auto"
      [overlayTitle]="messages.TITLE_PARTNER"
      [isChanged]="!!name().value()"
    >
      <form id="partner-form" novalidate (submit)="$event.preventDefault(); save()">
        <sl-form-text-input [label]="messages.NAME" [formField]="name" />
      </form>
      <ng-template #overlayFooter>
        <sl-btn variant="text" (pressed)="overlay.dismiss()">{{
          messages.BUTTON_LABEL_CANCEL
        }}</sl-btn>
        <sl-btn
          attrType="submit"
          attrFormId="partner-form"
          [disabled]="!name().dirty()"
          [loading]="calls.isRunning()"
        >
          {{ messages.BUTTON_LABEL_CREATE }}
        </sl-btn>
      </ng-template>
    </sl-overlay-primary>
  `,
})
export class PartnerFormComponent {
  private readonly data = inject(SmDataService);
  protected readonly calls = injectCallRunner();
  protected readonly overlay = inject(ModalOverlayRef);

  protected readonly messages = messages;
  /**
   * The form wraps a single string, so `name` is itself the field and not a group of fields. A
   * name of spaces alone passes `required`, and the pattern refuses it because it needs at least
   * one other character.
   */
  protected readonly name = form(signal(''), path => {
    required(path);
    pattern(path, /\S/);
  });

  protected async save(): Promise<void> {
    // Spaces around the name are removed, so " North " is saved as "North". If saving fails, the
    // line that closes the overlay is not reached and the typed name stays.
    const create = async () => {
      await this.data.addPartner(this.name().value().trim());
      this.overlay.close(ModalOverlayActionType.CREATE);
    };
    // The runner offers no retry of its own; the form is still open after a failure and can be
    // sent again from there.
    const texts = {
      failed: messages.PARTNER_ERROR,
      succeeded: messages.PARTNER_CREATED,
      retry: false,
    };
    // `submit` runs the action only if the field is valid, and marks it as touched otherwise. This
    // matters because the button is enabled by any edit, even one that leaves the name invalid.
    await submit(this.name, async () => {
      await this.calls.run(create, texts);
    });
  }
}
