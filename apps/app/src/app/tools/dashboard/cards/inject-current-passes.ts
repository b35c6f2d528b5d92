import { effect, inject, resource } from '@angular/core';
import { HALL_PASSES_CHANGED } from '#app/school/hall-pass/hall-passes-changed.ts';
import { HallPassService } from '#app/school/hall-pass/hall-pass-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectShownPerson } from '#app/session/shown-person.ts';
import { RealtimeEventsService } from '#app/session/realtime-events/realtime-events-service.ts';
import { RealtimeEventType } from '#domain/notification/realtime-event-type.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { injectNextReload } from '#ui/stream-manager/inject-reload.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';

/** A planned pass may be refused when it is to start. */
const OVER = [RealtimeEventType.HALL_PASS_ENDED, RealtimeEventType.HALL_PASS_DENIED];

export type CurrentPasses = ReturnType<typeof injectCurrentPasses>;

/**
 * Today's passes of the person whose page is open. A running pass stays after a failed refresh.
 * There are none in Sorlas without hall passes.
 */
export function injectCurrentPasses() {
  const events = inject(RealtimeEventsService);
  const hallPasses = inject(HallPassService);
  const sorla = inject(SorlaFacade);
  const { hash, isProfile } = injectShownPerson();

  const passes = resource({
    params: () => (sorla.getModuleEnabled(ModuleToggleKey.HALLPASS_ENABLED) && hash()) || undefined,
    loader: ({ params }) => hallPasses.getHallPassesForRecipient(params),
  });
  refreshOn(HALL_PASSES_CHANGED, passes);
  const reload = injectNextReload(passes);
  // `HALL_PASSES_CHANGED` follows only the signed-in person's own passes, so listen for the passes
  // of others here.
  effect(onCleanup => {
    if (!isProfile || !hash()) return;
    const over = events.observeUser(hash(), OVER).subscribe(reload);
    onCleanup(() => over.unsubscribe());
  });
  return { source: passes, loaded: lastLoaded(passes, hash) };
}
