/*
 * Ties a draft to one Sorla setting: the facade reads it and the service writes it, and both
 * callbacks read the key signal anew when called.
 */
import { type Signal, inject } from '@angular/core';
import type { SorlaSettingKey } from '#domain/setting';
import { SorlaFacade } from '../../session/index.ts';
import { SettingService } from '../setting-service.ts';
import { createDraft } from './create-draft.ts';

export function createSettingDraft<T>(setting: Signal<SorlaSettingKey>) {
  const service = inject(SettingService);
  const sorlaFacade = inject(SorlaFacade);
  return createDraft(
    () => sorlaFacade.getSetting(setting()) as T,
    value => service.updateSetting(setting(), value),
  );
}
