import { type Signal, computed, effect, inject, resource } from '@angular/core';
import { HALL_PASSES_CHANGED, HallPassService } from '#app/school/hall-pass';
import { SorlaFacade, injectShownPerson } from '#app/session';
import { RealtimeEventsService } from '#app/session/realtime-events';
import { RealtimeEventType } from '#domain/notification';
import { ModuleToggleKey } from '#domain/sorla';
import type { HallPass } from '#generated/hall_pass';
import { refreshOn } from '#ui/stream-manager';

/** The passes that the person of the page has today, in Sorlas with hall passes. */
export function injectCurrentPasses(): Signal<readonly HallPass[]> {
  const events = inject(RealtimeEventsService);
  const hallPasses = inject(HallPassService);
  const sorla = inject(SorlaFacade);
  const { hash, isProfile } = injectShownPerson();

  const passes = resource({
    params: () => (sorla.getModuleEnabled(ModuleToggleKey.HALLPASS_ENABLED) && hash()) || undefined,
    loader: ({ params }) => hallPasses.getHallPassesForRecipient(params),
  });
  refreshOn(HALL_PASSES_CHANGED, passes);
  // That follows only the signed-in person's own passes.
  effect(onCleanup => {
    if (!isProfile || !hash()) return;
    const ended = events
      .observeUser(hash(), [RealtimeEventType.HALL_PASS_ENDED])
      .subscribe(() => passes.reload());
    onCleanup(() => ended.unsubscribe());
  });
  return computed(() => (passes.hasValue() ? passes.value() : []));
}
