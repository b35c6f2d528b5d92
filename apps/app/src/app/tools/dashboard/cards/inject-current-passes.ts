import { type Signal, computed, effect, inject, resource } from '@angular/core';
import { HALL_PASSES_CHANGED, HallPassService } from '#app/school/hall-pass';
import { injectShownPerson } from '#app/session';
import { RealtimeEventsService } from '#app/session/realtime-events';
import { RealtimeEventType } from '#domain/notification';
import type { HallPass } from '#generated/hall_pass';
import { refreshOn } from '#ui/stream-manager';

/** The passes that the person of the page has today. */
export function injectCurrentPasses(): Signal<readonly HallPass[]> {
  const events = inject(RealtimeEventsService);
  const hallPasses = inject(HallPassService);
  const { hash, isProfile } = injectShownPerson();

  const passes = resource({
    params: () => hash() || undefined,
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
