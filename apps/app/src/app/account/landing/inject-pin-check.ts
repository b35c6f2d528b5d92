import { Injector, inject } from '@angular/core';
import { FailureService } from '#ui/failure/failure-service.ts';

/**
 * Returns a function that resolves to whether a school has added the person with this address and
 * waits for them to join with their PIN. If the check fails, it resolves to false.
 */
export function injectPinCheck(): (email: string) => Promise<boolean> {
  const injector = inject(Injector);
  const failures = inject(FailureService);
  return async email => {
    if (!email) return false;
    try {
      const { AccountService } = await import('#app/session/auth/account-service.ts');
      return await injector.get(AccountService).needsPin(email);
    } catch (error) {
      failures.report(error);
      return false;
    }
  };
}
