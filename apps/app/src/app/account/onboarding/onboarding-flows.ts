import { ConfirmSorlaStepComponent } from './join/confirm-sorla-step-component.ts';
import { CreatePasswordStepComponent } from './steps/create-password-step-component.ts';
import { CreateSorlaFinishStepComponent } from './create-sorla/create-sorla-finish-step-component.ts';
import { GatherPersonInfoStepComponent } from './create-sorla/gather-person-info-step-component.ts';
import { JoinCreateAccountStepComponent } from './join/join-create-account-step-component.ts';
import { JoinPersonalInfoStepComponent } from './join/join-personal-info-step-component.ts';
import type { OnboardingStep } from './steps/onboarding-step.ts';
import { SetupSorlaStepComponent } from './create-sorla/setup-sorla-step-component.ts';
import { VerifyEmailStepComponent } from './create-sorla/verify-email-step-component.ts';
import { VerifyPinEmailStepComponent } from './join/verify-pin-email-step-component.ts';

const confirmSorla: OnboardingStep = { component: ConfirmSorlaStepComponent };
const password: OnboardingStep = {
  component: CreatePasswordStepComponent,
  isDone: landing => !!landing.password(),
  onShouldSkipStep: landing => landing.usingSso(),
};
const createAccount: OnboardingStep = { component: JoinCreateAccountStepComponent };

export const JOIN_WITH_CODE: readonly OnboardingStep[] = [
  confirmSorla,
  {
    component: JoinPersonalInfoStepComponent,
    isDone: ({ needsRole, personalData }) => {
      const { firstName, lastName, email, roleType } = personalData();
      return !!(firstName && lastName && email && (roleType || !needsRole()));
    },
  },
  password,
  createAccount,
];

/** The school already has the data of everybody to whom it sent a PIN. */
export const JOIN_WITH_PIN: readonly OnboardingStep[] = [
  { component: VerifyPinEmailStepComponent, isDone: landing => !!landing.joinEmail() },
  confirmSorla,
  password,
  createAccount,
];

export const CREATE_SORLA: readonly OnboardingStep[] = [
  {
    component: GatherPersonInfoStepComponent,
    isDone: ({ personalData }) => {
      const { firstName, lastName, email } = personalData();
      return !!(firstName && lastName && email);
    },
  },
  {
    component: VerifyEmailStepComponent,
    isDone: landing => landing.isEmailVerified(),
    onShouldSkipStep: landing => landing.isEmailVouchedFor(),
  },
  password,
  {
    component: SetupSorlaStepComponent,
    isDone: ({ sorlaData }) => !!sorlaData().sorlaName && !!sorlaData().place,
  },
  { component: CreateSorlaFinishStepComponent },
];
