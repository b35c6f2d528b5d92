import { disabled, form, required, validate } from '@angular/forms/signals';
import type { Landing2Service } from '../landing2-service.ts';
import { PersonalInfoLabels } from '../onboarding-messages.ts';

/**
 * Ten digits in North America, with or without a leading 1. Elsewhere, the number needs its country
 * code.
 */
const PHONE_NUMBER = /^(?:(?:\+?1)?[2-9]\d{2}[2-9]\d{6}|\+(?!1)\d{7,14})$/;

/** The number is optional. */
export function validatePhoneNumber({ value }: { readonly value: () => string }) {
  const digits = value().replace(/[\s().-]/g, '');
  return !digits || PHONE_NUMBER.test(digits)
    ? undefined
    : { kind: 'invalidPhoneNumber', message: PersonalInfoLabels.PHONE_INVALID };
}

/** The form edits the data of the service directly. */
export const personalInfoForm = (landing: Landing2Service, { isJoining = false } = {}) =>
  form(landing.personalData, path => {
    required(path.firstName);
    required(path.lastName);
    required(path.email);
    disabled(path.email, { when: () => landing.emailDisabled() });
    required(path.roleType, { when: () => isJoining && landing.needsRole() });
    validate(path.phoneNumber, validatePhoneNumber);
  });
