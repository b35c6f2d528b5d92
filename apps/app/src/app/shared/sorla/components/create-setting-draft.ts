import { type Signal, inject } from '@angular/core';
import type { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import type { SorlaSettingValue } from '#domain/setting/sorla-settings.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SettingService } from '../setting-service.ts';
import { createDraft } from './create-draft.ts';

/** `unset` represents a setting without a value, and a cleared field. */
export function createSettingDraft<T>(
  setting: Signal<SorlaSettingKey>,
  unset: T,
  acceptsFalse: () => boolean = () => typeof unset === 'boolean',
) {
  const service = inject(SettingService);
  const sorlaFacade = inject(SorlaFacade);
  return createDraft(
    () => {
      const value = sorlaFacade.getSetting(setting());
      // A setting that has neither a stored value nor a default also reads as false.
      return value === false && !acceptsFalse() ? unset : (value as T);
    },
    value =>
      service.updateSetting(setting(), (value ?? unset) as SorlaSettingValue<SorlaSettingKey>),
  );
}
