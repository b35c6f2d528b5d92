import type { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { DashboardRow } from './dashboard-row.ts';

export const emptyFilters = () => ({
  searchQuery: '',
  /** Names of partners. */
  partner: [] as string[],
  module: [] as ModuleToggleKey[],
  /** IDs of districts. */
  district: [] as number[],
  state: [] as string[],
  status: [] as string[],
});

const isAmong = <T>(chosen: readonly T[], value: T) => !chosen.length || chosen.includes(value);

/**
 * Returns a function that checks a row. A row needs one value of each filter, but all selected
 * modules must be on.
 */
export function rowTestOf(filters: ReturnType<typeof emptyFilters>) {
  const text = filters.searchQuery.toLowerCase();
  return (row: DashboardRow): boolean =>
    row.name.toLowerCase().includes(text) &&
    filters.module.every(key => row.featureToggle?.[key]) &&
    isAmong(filters.district, row.districtId) &&
    isAmong(filters.partner, row.partner) &&
    isAmong(filters.state, row.state) &&
    isAmong(filters.status, row.status);
}
