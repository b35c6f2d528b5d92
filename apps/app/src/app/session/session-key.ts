import { type Signal, type WritableSignal, computed, inject, linkedSignal } from '@angular/core';
import { AuthInfoService } from './auth-info-service.ts';
import { SorlaFacade } from './sorla-facade.ts';

/** Identifies the signed-in person in their current Sorla. Empty until both are known. */
export function injectSessionKey(): Signal<string> {
  const personHash = inject(AuthInfoService).authPersonHash;
  const sorla = inject(SorlaFacade).sorlaInfo;
  return computed(() => (personHash() && sorla() ? `${personHash()} ${sorla()!.hash}` : ''));
}

/** A signal that returns to its initial value when the person signs out or changes the Sorla. */
export function sessionSignal<T>(initial: () => T): WritableSignal<T> {
  return linkedSignal({ source: injectSessionKey(), computation: initial });
}
