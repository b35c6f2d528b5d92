/*
 * Loads the behaviors and consequences of the shown person and divides them into active and
 * historic ones. Both lists derive from `loaded`, so each item is in exactly one of them. The
 * resource is registered to refresh on USER_STATS_CHANGED.
 */
import { Service, computed, inject, resource } from '@angular/core';
import { BehaviorService } from '#app/school/behaviors/behavior-service.ts';
import { injectShownPerson } from '#app/session/shown-person.ts';
import { USER_STATS_CHANGED } from '#app/shared/stats/stats-service.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { isActive, toStudentToolsItem } from './student-tools-item.ts';

/** The behaviors and consequences of the person whose page is open. */
@Service({ autoProvided: false })
export class StudentToolsService {
  private readonly personHash = injectShownPerson().hash;
  private readonly behaviors = inject(BehaviorService);

  readonly items = resource({
    // With `undefined` the resource stays idle, so nothing is requested while there is no person
    // hash.
    params: () => this.personHash() || undefined,
    loader: async ({ params: personHash }) =>
      (await this.behaviors.getStudentToolsBehaviors(personHash)).flatMap(toStudentToolsItem),
  });
  readonly loaded = lastLoaded(this.items, this.personHash);

  /**
   * Before the first load both lists are empty rather than undefined.
   */
  readonly activeBehaviors = computed(() => (this.loaded() ?? []).filter(isActive));
  readonly historicBehaviors = computed(() =>
    (this.loaded() ?? []).filter(item => !isActive(item)),
  );

  constructor() {
    refreshOn(USER_STATS_CHANGED, this.items);
  }
}
