import type { FlexTimeActivityInstance } from '#generated/flex_time';
import type { ActivitySearch } from '../cards/activity-search.ts';

export interface ActivitySelectorOptions {
  readonly startDate: Date;
  readonly endDate: Date;
  readonly selectorType: 'assign' | 'register';
  /** The period of the activities. If it is undefined, the user chooses a period too. */
  readonly periodId?: number | undefined;
  /** The initially selected period. Defaults to the current or the next one. */
  readonly initialPeriodId?: number | undefined;
  /** Offers only the activities of this teacher. */
  readonly teacher?: { readonly hash: string } | undefined;
  /** Lets the user choose the day. By default, they choose a period between the two dates. */
  readonly showDatePicker?: boolean;
  /** The search of an earlier attempt that was refused. */
  readonly search?: ActivitySearch;
}

/**
 * The data of the dialog. The service that opens it adds the function that loads the activities.
 */
export interface ActivitySelectorData extends ActivitySelectorOptions {
  readonly fetchInstances: (filter: {
    readonly periodId: number;
    readonly personHashes: readonly string[];
  }) => Promise<FlexTimeActivityInstance[]>;
}
