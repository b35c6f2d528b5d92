import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { Landing2Service } from '../landing2-service.ts';
import { type OnboardingStep, stepsFor } from './onboarding-step.ts';

/** Prevents skipping a step, for example after a reload, which forgets the password. */
export const stepGuard: CanActivateFn = ({ data, queryParamMap }, { url }) => {
  const landing = inject(Landing2Service);
  const steps = stepsFor(data['steps'] as readonly OnboardingStep[], landing);
  const open = steps.findIndex(({ isDone }) => isDone && !isDone(landing));
  const last = open < 0 ? steps.length - 1 : open;
  const wanted = Number(queryParamMap.get('step'));
  if (Number.isInteger(wanted) && wanted >= 0 && wanted <= last) return true;
  const router = inject(Router);
  const target = router.parseUrl(url);
  target.queryParams = { ...target.queryParams, step: last };
  return target;
};
