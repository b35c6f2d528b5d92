import { Service, computed, inject } from '@angular/core';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectDraft } from '#app/core/storage/inject-draft.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { toPreferences, withDay } from './my-class-preferences.ts';
import type { MyClassPreferences } from './my-class-types.ts';

const SAVE_DELAY = 300;

/** The teacher's choices on this page, stored on this device for each Sorla. */
@Service({ autoProvided: false })
export class MyClassPreferencesService {
  private readonly sorla = inject(SorlaFacade).sorlaInfo;
  private readonly today = injectToday();

  private readonly key = () => `${this.sorla()?.hash ?? ''}:myclass:preferences`;
  private readonly stored = injectDraft<unknown>({
    key: this.key,
    empty: () => ({}),
    delay: SAVE_DELAY,
    // A teacher may have another class open in another tab.
    prepare: store => store.detach(this.key()),
  });

  readonly isLoaded = this.stored.isLoaded;
  readonly value = computed(() => toPreferences(this.stored.value(), this.today()));

  save(changes: Partial<MyClassPreferences>): void {
    const preferences = { ...this.value(), ...changes };
    const listFilter = withDay(preferences.listFilter, this.today());
    this.stored.value.set(toPreferences({ ...preferences, listFilter }, this.today()));
  }
}
