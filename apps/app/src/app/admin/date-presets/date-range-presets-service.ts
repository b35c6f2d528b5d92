/*
 * Combines the built-in presets with the Sorla's own and keeps both up to date in a cache. The
 * custom presets live in the backend as messages, whereas for the built-in ones a setting lists
 * those that are switched off. A change goes to the backend first and is then applied to the
 * cached copy, so a rejected call leaves the cache as it was. Records are computed from the cached
 * messages on each read, which keeps their dates current.
 */
import { Service, inject } from '@angular/core';
import { endOfDay, endOfToday, startOfDay } from 'date-fns';
import { fromDateTime, toDateTime } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import { settingOf } from '#domain/setting/sorla-settings.ts';
import type { DateRangePreset } from '#generated/date_range_preset';
import { DateRangePresets } from '#generated/services/date_range_presets';
import { DEFAULT_DATE_PRESETS } from '#ui/date-range/default-date-presets.ts';
import {
  type DateRangePresetRecord,
  toDefaultPresetRecord,
} from '#ui/date-range/date-preset-utils.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { type ListChange, updateListCache } from '#app/core/cache/update-list-cache.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SettingService } from '#app/shared/sorla/setting-service.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';

/**
 * The key of the setting that holds the IDs of the inactive built-in presets. Reading and changing
 * must use the same key.
 */
const INACTIVE = 'DATE_RANGE_PRESETS_INACTIVE';

/**
 * What the cache holds: raw messages rather than finished records, because a finished record
 * contains dates that are outdated on the next day.
 */
interface StoredPresets {
  readonly custom: readonly DateRangePreset[];
  /** The built-in presets that are switched off. */
  readonly inactive: readonly string[];
}

/** A custom preset without an ID is a new one. */
export type CustomPreset = Omit<DateRangePresetRecord, 'id' | 'isDefaultPreset'> & {
  readonly id?: number;
};

/**
 * Reads and changes the presets that the date range pickers of the current Sorla offer. Every
 * failure rejects.
 */
@Service()
export class DateRangePresetsService {
  private readonly client = grpcClient(DateRangePresets);
  private readonly permissions = inject(PermissionsService);
  private readonly settings = inject(SettingService);
  private readonly sorla = inject(SorlaFacade);
  private readonly sorlaService = inject(SorlaService);
  private readonly stored = inject(CacheService).create(CacheKey.DATE_PRESETS_CUSTOM, () =>
    this.read(),
  );

  /** Returns the built-in presets followed by the Sorla's own. `revalidate` skips the cache. */
  async fetchPresets({ onlyActive = false, revalidate = false } = {}): Promise<
    DateRangePresetRecord[]
  > {
    // The method is picked by name but still called on `stored`, so it keeps its `this`.
    const { custom, inactive } = await this.stored[revalidate ? 'revalidate' : 'get']();
    // The dates are relative to the current day, however old the cache is.
    const presets = [
      ...DEFAULT_DATE_PRESETS.map(preset => toDefaultPresetRecord(preset, inactive)),
      ...custom.map(normalizeCustomPreset),
    ];
    return onlyActive ? presets.filter(({ active }) => active) : presets;
  }

  async fetchPreset(id: number): Promise<DateRangePresetRecord> {
    return normalizeCustomPreset((await this.client.getDateRangePreset({ id })).dateRangePreset!);
  }

  async createPreset(preset: CustomPreset): Promise<DateRangePresetRecord> {
    const answer = await this.client.createDateRangePreset({ dateRangePreset: toMessage(preset) });
    const created = answer.dateRangePreset!;
    // The cache gets the message from the answer, not the one that was sent, since the new ID is
    // known only there.
    await this.updateCustom({ action: 'create', data: created });
    return normalizeCustomPreset(created);
  }

  async updatePreset(preset: CustomPreset): Promise<DateRangePresetRecord> {
    const answer = await this.client.updateDateRangePreset({ dateRangePreset: toMessage(preset) });
    const updated = answer.dateRangePreset!;
    await this.updateCustom({ action: 'update', data: updated });
    return normalizeCustomPreset(updated);
  }

  async deletePreset(id: number): Promise<void> {
    await this.client.deleteDateRangePreset({ id });
    await this.updateCustom({ action: 'delete', data: id });
  }

  /** Switches the preset to the other state than the one that was passed. */
  async toggleActive({ id, active }: DateRangePresetRecord): Promise<void> {
    // A number is the ID of a custom preset, and anything else belongs to a built-in one, whose
    // state is in the setting.
    if (typeof id === 'number') {
      // The call inverts the stored state, and a colleague may have done that already.
      const current = await this.fetchPreset(id);
      // If a colleague has already switched the preset, a second call would undo that. The call is
      // then skipped, and the cache still gets the state that the user wanted.
      if (current.active === active) await this.client.toggleDateRangePresetActive({ id });
      await this.updateCustom({ action: 'update', data: { id, active: !active } });
      return;
    }
    // Removing the ID before adding it prevents duplicates. With "a" and "b" inactive, switching
    // "b" on leaves "a", and switching an active "c" off gives "a", "b" and "c".
    const change = (inactive: readonly string[]) => [
      ...inactive.filter(value => value !== id),
      ...(active ? [id] : []),
    ];
    await this.settings.changeSetting(INACTIVE, change);
    // The same function runs on the cached list, so the cache and the setting change in the same
    // way.
    await this.updateStored(({ custom, inactive }) => ({ custom, inactive: change(inactive) }));
  }

  private async read(): Promise<StoredPresets> {
    // A user without this permission gets no custom presets and causes no request. The
    // switched-off built-in ones then come from the settings of the session.
    if (!this.permissions.hasPermission(Permission.DATE_RANGE_PRESETS_VIEW)) {
      return { custom: [], inactive: this.sorla.getSetting(INACTIVE) };
    }
    // Both requests run in parallel, and if either fails, the whole read rejects. The settings are
    // requested again here instead of taken from the session. This needs a current Sorla, whose
    // hash identifies it.
    const [{ dateRangePresets }, settings] = await Promise.all([
      this.client.getDateRangePresets({}),
      this.sorlaService.getSorlaSettings(this.sorla.sorlaInfo()!.hash),
    ]);
    return { custom: dateRangePresets, inactive: settingOf(settings, INACTIVE) };
  }

  private updateCustom(change: ListChange<DateRangePreset>): Promise<void> {
    return this.updateStored(({ custom, inactive }) => ({
      custom: updateListCache(change, custom),
      inactive,
    }));
  }

  /**
   * The change has already been saved. If this fails, the next reader fetches the presets again.
   */
  private async updateStored(change: (stored: StoredPresets) => StoredPresets): Promise<void> {
    try {
      // The change is applied to what the cache returns at this moment, not to a copy from before
      // the call, so changes made meanwhile are kept.
      this.stored.set(change(await this.stored.get()));
    } catch {
      this.stored.clear();
    }
  }
}

/**
 * Widens the stored days to full days. A range from 1 to 31 March starts at 00:00 on the 1st and
 * ends at 23:59:59.999 on the 31st, so the last day is included. With the flag for the current
 * day, a stored end date is ignored: read on 10 May, the range ends with 10 May.
 */
function normalizeCustomPreset(preset: DateRangePreset): DateRangePresetRecord {
  const { id, name, active, startDate, endDate, endDateIsCurrentDay } = preset;
  const storedEnd = endDate && endOfDay(fromDateTime(endDate));
  return {
    id,
    name,
    active,
    startDate: startDate && startOfDay(fromDateTime(startDate)),
    endDate: endDateIsCurrentDay ? endOfToday() : storedEnd,
    endDateIsCurrentDay,
    isDefaultPreset: false,
  };
}

/**
 * Leaves out a missing date completely, because spreading undefined adds no property. Spaces
 * around the name are removed.
 */
function toMessage({ startDate, endDate, name, ...preset }: CustomPreset) {
  return {
    ...preset,
    name: name.trim(),
    ...(startDate && { startDate: toDateTime(startDate) }),
    ...(endDate && { endDate: toDateTime(endDate) }),
  };
}
