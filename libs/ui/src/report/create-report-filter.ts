import { type Signal, computed, linkedSignal, untracked } from '@angular/core';

export interface ReportFilterOptions<F> {
  /** The keys with a single value. All other keys contain lists. */
  readonly nonArrayKeys?: readonly (keyof F)[];
  /**
   * Converts a table row to a value of the filter. Defaults to the row's `person`, or to the row
   * itself.
   */
  readonly convertTableData?: (row: unknown) => unknown;
  /** For each key, the keys that return to their initial values when a row sets it. */
  readonly fieldsToReset?: Partial<Record<keyof F, readonly (keyof F)[]>>;
  /** When this changes, the filter is cleared. */
  readonly scope?: Signal<unknown>;
}

export interface ReportFilter<F = unknown> {
  /** The last applied filter. Every application creates a new object, so that tables reload. */
  readonly filter: Signal<F>;
  /**
   * Changes the filter without applying it. A single value that is undefined returns to its initial
   * value.
   */
  readonly setFilter: (key: keyof F, value: unknown) => void;
  readonly applyFilter: () => void;
  /** If `fromTable` is set, the value is a row. */
  readonly setAndApplyFilter: (key: keyof F, value: unknown, fromTable?: boolean) => void;
  readonly clearFilter: () => void;
}

type Choices = Readonly<Record<PropertyKey, unknown>>;

/**
 * The filter shared by the reports of a feature. `initial` is called on every application and
 * whenever a signal that it reads changes, so that default dates are relative to the current day.
 */
export function createReportFilter<F extends object>(
  initial: () => F,
  options: ReportFilterOptions<F> = {},
): ReportFilter<F> {
  const { nonArrayKeys = [], convertTableData = toPerson, fieldsToReset, scope } = options;
  const choices = () => linkedSignal({ source: () => scope?.(), computation: (): Choices => ({}) });
  const draft = choices();
  const applied = choices();

  const setFilter = (key: keyof F, value: unknown) => {
    const isSingle = nonArrayKeys.includes(key);
    draft.update(({ [key]: _, ...others }) =>
      isSingle && value === undefined
        ? others
        : { ...others, [key]: isSingle ? value : toList(value) },
    );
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
