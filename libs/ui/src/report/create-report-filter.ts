import { type Signal, computed, linkedSignal, untracked } from '@angular/core';

export interface ReportFilterOptions<F> {
  /** The keys that hold one value. Every other key holds a list. */
  readonly nonArrayKeys?: readonly (keyof F)[];
  /** Turns a table row into a value of the filter. Defaults to the row's `person`, or the row. */
  readonly convertTableData?: (row: unknown) => unknown;
  /** The keys that go back to their initial values when a row sets the key. */
  readonly fieldsToReset?: Partial<Record<keyof F, readonly (keyof F)[]>>;
  /** The filter is cleared whenever this changes. */
  readonly scope?: Signal<unknown>;
}

export interface ReportFilter<F = unknown> {
  /** The filter as it was last applied. Every application makes a new one, so that tables reload. */
  readonly filter: Signal<F>;
  /** Changes the filter without applying it. */
  readonly setFilter: (key: keyof F, value: unknown) => void;
  readonly applyFilter: () => void;
  /** With `fromTable`, the value is a row. */
  readonly setAndApplyFilter: (key: keyof F, value: unknown, fromTable?: boolean) => void;
  readonly clearFilter: () => void;
}

/**
 * The filter that the reports of one feature share. `initial` is called again on every application,
 * so that default dates count from today.
 */
export function createReportFilter<F extends object>(
  initial: () => F,
  options: ReportFilterOptions<F> = {},
): ReportFilter<F> {
  const { nonArrayKeys = [], convertTableData = toPerson, fieldsToReset, scope } = options;
  const choices = () => linkedSignal({ source: () => scope?.(), computation: (): object => ({}) });
  const draft = choices();
  const applied = choices();

  const setFilter = (key: keyof F, value: unknown) => {
    draft.update(held => ({ ...held, [key]: nonArrayKeys.includes(key) ? value : toList(value) }));
  };
  const applyFilter = () => applied.set({ ...untracked(draft) });

  return {
    filter: computed(() => ({ ...initial(), ...applied() })),
    setFilter,
    applyFilter,
    setAndApplyFilter(key, value, fromTable = false) {
      setFilter(key, fromTable ? convertTableData(value) : value);
      const reset = fromTable ? fieldsToReset?.[key] : [];
      for (const field of reset ?? []) setFilter(field, initial()[field]);
      applyFilter();
    },
    clearFilter() {
      draft.set({});
      applyFilter();
    },
  };
}

function toPerson(row: unknown): unknown {
  return (row as { person?: unknown }).person ?? row;
}

function toList(value: unknown): readonly unknown[] {
  if (Array.isArray(value)) return value;
  return value ? [value] : [];
}
