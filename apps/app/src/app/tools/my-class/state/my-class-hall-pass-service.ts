import { Service, computed, inject, resource } from '@angular/core';
import {
  HALL_PASSES_CHANGED,
  type HallPassDashboardItem,
  HallPassService,
  mapHallPassToDashboardItem,
} from '#app/school/hall-pass';
import { HallPassStatus } from '#domain/hall-pass';
import { refreshOn } from '#ui/stream-manager';
import { MINUTE, injectNow } from '#ui/time';

const SHOWN = [HallPassStatus.PENDING_APPROVAL, HallPassStatus.ACTIVE, HallPassStatus.OVERDUE];

/** The passes of the students on the page, and what a teacher may do with them there. */
@Service({ autoProvided: false })
export class MyClassHallPassService {
  private readonly hallPasses = inject(HallPassService);
  private readonly now = injectNow(MINUTE);

  readonly loading = resource({
    loader: () => this.hallPasses.listPasses({ pass_status: SHOWN }),
  });

  /** The most urgent pass of each student, by person hash. */
  readonly byStudent = computed((): ReadonlyMap<string, HallPassDashboardItem> => {
    const passes = (this.loading.hasValue() ? this.loading.value() : [])
      .map(pass => mapHallPassToDashboardItem(pass, this.now()))
      .sort((a, b) => b.status.priority - a.status.priority);
    return new Map(passes.map(pass => [pass.recipientPersonView!.personHash, pass]));
  });

  constructor() {
    refreshOn(HALL_PASSES_CHANGED, this.loading);
  }
}
