import { type Signal, signal } from '@angular/core';

interface ReportFilterOptions<F> {
  /** The keys that hold one value. Every other key holds a list. */
  readonly nonArrayKeys?: readonly (keyof F)[];
  /** What a table row stands for as a value of the filter: its person, unless told. */
  readonly convertTableData?: (row: unknown) => unknown;
  /** The keys that go back to their first values when a row sets the key. */
  readonly fieldsToReset?: Partial<Record<keyof F, readonly (keyof F)[]>>;
}

export interface ReportFilter<F = unknown> {
  /** The filter as it was applied last. Every application makes it anew, so that tables load again. */
  readonly filter: Signal<F>;
  /** Changes the filter without applying it. */
  readonly setFilter: (key: keyof F, value: unknown) => void;
  readonly applyFilter: () => void;
  /** From a table the value is a row. */
  readonly setAndApplyFilter: (key: keyof F, value: unknown, fromTable?: boolean) => void;
  readonly clearFilter: () => void;
}

/** The filter that the reports of one feature share. */
export function createReportFilter<F extends object>(
  initial: F,
  { nonArrayKeys = [], convertTableData = toPerson, fieldsToReset }: ReportFilterOptions<F> = {},
): ReportFilter<F> {
  let draft = { ...initial };
  const filter = signal(draft);

  const setFilter = (key: keyof F, value: unknown) => {
    draft = { ...draft, [key]: nonArrayKeys.includes(key) ? value : toList(value) };
  };
  const applyFilter = () => filter.set({ ...draft });

  return {
    filter: filter.asReadonly(),
    setFilter,
    applyFilter,
    setAndApplyFilter(key, value, fromTable = false) {
      setFilter(key, fromTable ? convertTableData(value) : value);
      const reset = fromTable ? fieldsToReset?.[key] : [];
      for (const field of reset ?? []) draft = { ...draft, [field]: initial[field] };
      applyFilter();
    },
    clearFilter() {
      draft = { ...initial };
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
