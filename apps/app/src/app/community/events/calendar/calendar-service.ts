import { Service, computed, effect, inject, untracked } from '@angular/core';
import { EventStatus, countsAsGoing } from '#domain/event/event-status.ts';
import { EventContentService } from '#app/community/event-data/event-content-service.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { injectSessionKey, sessionSignal } from '#app/session/session-key.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';

export const MY_EVENTS = 'My Events';
export type QuickFilter = EventStatus | typeof MY_EVENTS;

export interface CalendarSettings {
  readonly calendarView: 'month' | 'week';
  readonly excludeWeekend: boolean;
  /** Whether the list shows past events instead of coming ones. */
  readonly showPastEvents: boolean;
  /** Limits the events to those of these groups. */
  readonly groupHashes?: readonly string[] | undefined;
  readonly category?: string | undefined;
  readonly quickFilter: QuickFilter;
}

const DEFAULTS: CalendarSettings = {
  calendarView: 'week',
  excludeWeekend: false,
  showPastEvents: false,
  quickFilter: EventStatus.NONE,
};

const keyOf = (session: string) => `calendarSettings ${session}`;

/**
 * The settings of the event calendar and the event list. They are stored on the device for each
 * person and Sorla, except for the category and the groups, which end with the visit.
 */
@Service()
export class CalendarService {
  private readonly events = inject(EventContentService);
  private readonly groups = inject(GroupsFacade);
  private readonly sessionKey = injectSessionKey();
  private readonly storage = inject(UserStorage);
  private readonly saved = sessionSignal<Partial<CalendarSettings>>(() => ({}));
  private readonly changes = sessionSignal<Partial<CalendarSettings>>(() => ({}));
  private readonly chosen = computed(() => ({ ...DEFAULTS, ...this.saved(), ...this.changes() }));
  private restored = Promise.resolve();

  /** On a group's pages, only the events of that group are shown, whatever the settings say. */
  readonly settings = computed((): CalendarSettings => {
    const group = this.groups.currentGroupHash();
    return group ? { ...this.chosen(), groupHashes: [group] } : this.chosen();
  });

  constructor() {
    effect(() => {
      const session = this.sessionKey();
      if (session) this.restored = untracked(() => this.restore(session));
    });
  }

  async updateSettings(changes: Partial<CalendarSettings>): Promise<void> {
    const session = this.sessionKey();
    this.changes.update(before => ({ ...before, ...changes }));
    await this.restored;
    if (session === this.sessionKey()) await this.storage.setItem(keyOf(session), this.chosen());
  }

  setQuickFilter(quickFilter: QuickFilter): void {
    void this.updateSettings({ quickFilter });
  }

  /** Whether an event passes the quick filter. */
  isFiltered(contextHash: string, cardStatus: string): boolean {
    const { quickFilter } = this.settings();
    const status = this.events.statusOf(contextHash, cardStatus);
    if (quickFilter === EventStatus.NONE) return true;
    if (quickFilter === MY_EVENTS) return status !== EventStatus.NONE;
    if (quickFilter === EventStatus.GOING) return countsAsGoing(status);
    return status === quickFilter;
  }

  private async restore(session: string): Promise<void> {
    const saved = (await this.storage.getItem(keyOf(session))) as CalendarSettings | null;
    // Otherwise events would be missing from the lists, and nothing would say why.
    const lasting = { ...saved, category: undefined, groupHashes: undefined };
    if (session === this.sessionKey()) this.saved.set(lasting);
  }
}
