/*
 * Edits a copy of the profile and sends only the fields that differ from what the backend may
 * hold. The profile fills the value signal once, the fields then write to it, and the computed
 * changes compare it with the known versions. They enable the save button and guard against
 * leaving with unsaved input. Saving uploads a new logo first, then sends the other changes, and
 * closes the form when both have succeeded.
 */
import { Component, type OnInit, computed, inject, input, output, signal } from '@angular/core';
import { FormField, form, pattern, required, submit } from '@angular/forms/signals';
import { changedSince } from '#domain/equal/changed-fields.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { trackAttempt } from '#ui/failure/track-attempt.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { protectChanges } from '#ui/leave/protect-changes.ts';
import { AddressComponent } from '#app/shared/places/address-component.ts';
import type { SorlaProfile } from '#app/shared/sorla/sorla-profile.ts';
import { SorlaLogoFieldComponent } from '#app/shared/sorla/sorla-logo-field-component.ts';
import { SorlaProfileMessages as messages } from './sorla-profile-messages.ts';
import { SorlaProfileService } from './sorla-profile-service.ts';

/**
 * Fills the form until ngOnInit runs, because a required input can't be read while the class is
 * being constructed.
 */
const BLANK = { logo: '', name: '', placeId: '' };

/** Changes the Sorla's logo, name and address. */
@Component({
  selector: 'sl-sorla-details-form',
  imports: [
    AddressComponent,
    FormField,
    FormTextInputComponent,
    SlBtnComponent,
    SorlaLogoFieldComponent,
  ],
  template: `
    <form novalidate (submit)="$event.preventDefault(); save()">
      <sl-sorla-logo-field
        [src]="profile().logoUrl"
        [label]="messages.CHANGE"
        [field]="fields.logo"
      />
      <sl-form-text-input [label]="messages.SORLA_NAME_INPUT_LABEL" [formField]="fields.name" />
      <sl-address [label]="messages.SORLA_ADDRESS_INPUT_LABEL" [formField]="fields.placeId" />
      <footer>
        <sl-btn variant="text" (pressed)="closed.emit()">{{ messages.BUTTON_LABEL_CANCEL }}</sl-btn>
        <sl-btn attrType="submit" [disabled]="!isChanged()" [loading]="calls.isRunning()">{{
          messages.BUTTON_LABEL_SAVE
        }}</sl-btn>
      </footer>
    </form>
  `,
  styles: `
    form {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1rem;
    }
    footer {
      display: flex;
      justify-content: end;
      gap: 0.5rem;
    }
  `,
})
export class SorlaDetailsFormComponent implements OnInit {
  private readonly service = inject(SorlaProfileService);
  protected readonly calls = injectCallRunner();

  readonly profile = input.required<SorlaProfile>();
  /** Emits after saving or cancelling. */
  readonly closed = output();

  protected readonly messages = messages;
  /**
   * What the fields hold. The logo is empty until the user picks a new one, as the template shows
   * the current logo from the profile itself.
   */
  private readonly value = signal(BLANK);
  /** The fields as they were loaded, and as they were sent since without an answer. */
  private readonly versions = signal<readonly (typeof BLANK)[]>([]);
  protected readonly fields = form(this.value, path => {
    required(path.name);
    // A name of spaces satisfies required, so the pattern asks for at least one other character.
    pattern(path.name, /\S/);
    required(path.placeId);
  });
  /**
   * Compares with all versions, since after a lost answer the backend may hold any of them. With
   * Maple loaded and Mable sent without an answer, typing Maple again is still a change. The name
   * is trimmed first, so a space typed after Maple is none.
   */
  private readonly changes = computed(() => {
    const value = this.value();
    return changedSince(this.versions(), { ...value, name: value.name.trim() });
  });
  protected readonly isChanged = computed(() => Object.keys(this.changes()).length > 0);

  constructor() {
    protectChanges(this.isChanged);
  }

  // Sets the fields only once. The profile may be reloaded while the form is open. The input must
  // stay then, and a name that a colleague has changed is no change of this user.
  ngOnInit(): void {
    const { name, placeId } = this.profile();
    this.value.set({ logo: '', name, placeId });
    // The loaded values must stay the first version, because save builds on the entry at index 0.
    this.versions.set([this.value()]);
  }

  protected async save(): Promise<void> {
    const update = async () => {
      // The logo is taken out because it has a call of its own.
      const { logo, ...changes } = this.changes();
      // If the upload fails, the name and address aren't sent and the form stays open.
      if (logo) await this.service.updateLogo(logo);
      // The state of the backend if this update arrives. Maple in elm-street with the change to
      // Mable gives Mable in elm-street.
      const sent = { ...this.versions()[0]!, ...changes };
      // If only the logo was changed, the changes are empty here and the service returns without a
      // call.
      await trackAttempt(this.versions, sent, this.service.updateSorlaProfile(changes));
      this.closed.emit();
    };
    const options = { failed: messages.UPDATE_ERROR, retry: false };
    // Runs the callback only if the fields are valid, so an empty name never gets to the service.
    await submit(this.fields, async () => {
      await this.calls.run(update, options);
    });
  }
}
