import { Component, computed, input, resource } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { SlEmailComponent } from '#ui/account-field/sl-email-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { injectPinCheck } from '#app/account/landing/inject-pin-check.ts';
import { InvitedNoticeComponent } from '#app/account/landing/invited-notice-component.ts';
import type { ExistingSorlaInfo } from '../join/invitation-service.ts';
import type { SignUpData } from '../kept-sign-up.ts';
import { PersonalInfoLabels } from '../onboarding-messages.ts';

/**
 * Asks for a person's data. Somebody who joins a Sorla may also choose from its roles and grades.
 */
@Component({
  selector: 'sl-personal-info-form',
  imports: [
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    InvitedNoticeComponent,
    SlEmailComponent,
  ],
  template: `
    @if (roles().length > 1) {
      <sl-form-select
        enableMobileSheet
        [placeholder]="labels.ROLE"
        [options]="roles()"
        [formField]="fields().roleType"
      />
    }
    <sl-form-text-input
      autoComplete="given-name"
      [label]="labels.FIRST_NAME"
      [formField]="fields().firstName"
    />
    <sl-form-text-input
      autoComplete="family-name"
      [label]="labels.LAST_NAME"
      [formField]="fields().lastName"
    />
    <sl-email
      [slUniqueEmail]="true"
      [label]="labels.EMAIL"
      [hint]="emailHint()"
      [formField]="fields().email"
    />
    @if (needsPin.value()) {
      <sl-invited-notice [email]="fields().email().value()" />
    }
    @if (sorla()) {
      <sl-form-text-input
        autoComplete="tel"
        inputMode="tel"
        [label]="labels.PHONE"
        [formField]="fields().phoneNumber"
      />
    }
    @if (grades().length) {
      <sl-form-select
        isClearable
        enableMobileSheet
        [placeholder]="labels.GRADE"
        [options]="grades()"
        [formField]="fields().grade"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 1rem;
    }
  `,
})
export class PersonalInfoFormComponent {
  readonly fields = input.required<FieldTree<SignUpData['personalData']>>();
  readonly emailHint = input('');
  /** The Sorla that the person joins. */
  readonly sorla = input<ExistingSorlaInfo>();

  private readonly checkPin = injectPinCheck();

  protected readonly labels = PersonalInfoLabels;
  /**
   * Whether the school has already added the person. Asked if their address is taken, or if it comes
   * from another service, because the field checks only what is typed.
   */
  protected readonly needsPin = resource({
    params: () => {
      const email = this.fields().email();
      const isTaken = email.errors().some(({ kind }) => kind === 'emailTaken');
      return isTaken || email.disabled() ? email.value() : undefined;
    },
    loader: ({ params: email }) => this.checkPin(email),
  });
  private readonly allowedRoles = computed(() => this.sorla()?.allowedRoleTypeInfo ?? []);
  protected readonly roles = computed(() =>
    this.allowedRoles().map(({ roleType, roleName }) => ({ label: roleName, value: roleType })),
  );
  /** Before a role is chosen, the grade may apply. */
  private readonly selectedRoleAllowsGrade = computed(() => {
    const chosen = this.fields().roleType().value();
    const role = this.allowedRoles().find(({ roleType }) => roleType === chosen);
    return !chosen || !!role?.allowGradeInput;
  });
  protected readonly grades = computed(() => {
    const options = this.selectedRoleAllowsGrade() ? this.sorla()?.gradeOptions : undefined;
    return (options ?? []).map(grade => ({ label: grade, value: grade }));
  });
}
