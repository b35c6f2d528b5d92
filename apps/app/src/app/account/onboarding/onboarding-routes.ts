import type { Routes } from '@angular/router';
import { LandingComponent } from '#app/account/landing/landing-component.ts';
import { PLACES_PROVIDER } from '#app/shared/places/places-provider.ts';
import { CreateSorlaChoiceComponent } from './create-sorla/create-sorla-choice-component.ts';
import { invitationGuard } from './join/invitation-guard.ts';
import { JoinWithCodeComponent } from './join/join-with-code-component.ts';
import { Landing2StepperComponent } from './steps/landing2-stepper-component.ts';
import { CREATE_SORLA, JOIN_WITH_CODE, JOIN_WITH_PIN } from './onboarding-flows.ts';
import { OnboardingMessages } from './onboarding-messages.ts';
import { stepGuard } from './steps/step-guard.ts';

const flow = {
  component: Landing2StepperComponent,
  runGuardsAndResolvers: 'paramsOrQueryParamsChange',
} as const;
const join = { ...flow, canActivate: [invitationGuard, stepGuard] };
const create = { ...flow, canActivate: [stepGuard] };

/** The pages on which people join a Sorla or create one of their own. */
export default [
  {
    path: '',
    component: LandingComponent,
    providers: [PLACES_PROVIDER],
    children: [
      {
        path: 'join',
        title: OnboardingMessages.JOIN_TITLE,
        children: [
          { path: '', pathMatch: 'full', redirectTo: 'choice' },
          { path: 'choice', component: JoinWithCodeComponent },
          { path: 'sorla', ...join, data: { steps: JOIN_WITH_CODE } },
          { path: 'pin', ...join, data: { steps: JOIN_WITH_PIN } },
        ],
      },
      {
        path: 'create',
        title: OnboardingMessages.CREATE_TITLE,
        children: [
          { path: '', pathMatch: 'full', component: CreateSorlaChoiceComponent },
          { path: 'teacher', ...create, data: { steps: CREATE_SORLA, sorlaType: 'TEACHER' } },
          {
            path: 'school-admin',
            ...create,
            data: { steps: CREATE_SORLA, sorlaType: 'SCHOOL_ADMIN' },
          },
        ],
      },
      { path: '**', redirectTo: 'join/choice' },
    ],
  },
] satisfies Routes;
