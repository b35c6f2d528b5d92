import { Service, computed, inject, linkedSignal } from '@angular/core';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectToday } from '#ui/time/inject-today.ts';

/**
 * The days of the periods that the user has saved today, by the ID of the period. They belong to one
 * person in one Sorla.
 */
@Service()
export class SavedPeriodDays {
  private readonly personHash = inject(AuthInfoService).authPersonHash;
  private readonly sorla = inject(SorlaFacade).sorlaInfo;
  private readonly today = injectToday();
  private readonly scope = computed(
    () => `${this.sorla()?.hash} ${this.personHash()} ${+this.today()}`,
  );
  private readonly days = linkedSignal<string, ReadonlyMap<number, Date>>({
    source: this.scope,
    computation: () => new Map(),
  });

  readonly all = computed(() => [...this.days().values()]);

  /** Without a day, the period was deleted. */
  set(id: number, day?: Date): void {
    const days = new Map(this.days());
    if (day) days.set(id, day);
    else days.delete(id);
    this.days.set(days);
  }
}
