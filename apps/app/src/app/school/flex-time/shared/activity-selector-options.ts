import type { FlexTimeActivityInstance } from '#generated/flex_time';
import type { ActivitySearch } from '../cards/activity-search.ts';

export interface ActivitySelectorOptions {
  readonly startDate: Date;
  readonly endDate: Date;
  readonly selectorType: 'assign' | 'register';
  /** Without it the user chooses the period too. */
  readonly periodId?: number | undefined;
  /** The period whose activities show at first. Defaults to the present one or the next. */
  readonly initialPeriodId?: number | undefined;
  /** Limits the choice to the activities of one teacher. */
  readonly teacher?: { readonly hash: string } | undefined;
  /** Lets the user choose the day, instead of a period between the two dates. */
  readonly showDatePicker?: boolean;
  /** Of an earlier choice that was refused. */
  readonly search?: ActivitySearch;
}

/** What the dialog gets. The service that opens it fetches for it. */
export interface ActivitySelectorData extends ActivitySelectorOptions {
  readonly fetchInstances: (filter: {
    readonly periodId: number;
    readonly personHashes: readonly string[];
  }) => Promise<FlexTimeActivityInstance[]>;
}
