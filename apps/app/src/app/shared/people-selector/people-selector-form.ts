import type { PeopleFilterState } from '#app/shared/people-data/ps-collection-search-impl-service.ts';
import type { DetailRows, PeopleSelectorDialogData } from './outcome-data.ts';
import type { PeopleSelectorPerson } from './people-selector-person.ts';

/**
 * What a feature does with chosen people. Called once per opening, in an injection context, with the
 * caller's `data`. It renders nothing: the selector confirms, reports and offers overrides.
 */
export type PeopleSelectorForm<Data = object> = (opening: {
  readonly data: Data;
  readonly title: string | undefined;
  /** The default search, for pages that extend or narrow it. */
  readonly collectionSearch: CollectionSearch;
}) => PeopleSelectorFormConfig;

interface PeopleSelectorFormConfig {
  /** Used unless the caller passes a title. */
  readonly title?: string;
  /** Keyed by path, in the order of their chips. */
  readonly pages: Readonly<Record<string, PeopleSelectorPage>>;
}

export interface PeopleSelectorPage {
  readonly text: {
    /** The label of the page's chip. */
    readonly title: string;
    /** "Check in" also makes "Check in denied", "Check in anyway" and "Check in summary". */
    readonly submit: string;
    /** "checked in" makes "Checked in", "3 people checked in" and "… could not be checked in". */
    readonly done?: string;
    /** Shown, with the reason, when `submitFn` fails. */
    readonly failed?: string;
    readonly secondaryActionLabel?: string;
  };
  /** A "list" is fetched whole and narrowed on the device; a "search" calls the backend each time. */
  readonly type?: 'search' | 'list';
  /** 0 or undefined means no limit. */
  readonly maxSelection?: number;
  readonly isReadOnly?: boolean;
  /** Disables the chip. Opening the page shows the first enabled one instead. */
  readonly isDisabled?: boolean;
  /** Tools to offer. Defaults to all. A scan submits the person with that ID at once. */
  readonly searchTools?: readonly SearchTool[];
  /** Filters to offer. Defaults to all. */
  readonly filters?: readonly SearchFilter[];
  /** Help above the results. */
  readonly tooltip?: string;
  /** Defaults to `collectionSearch`. A list is fetched again after each submit. */
  readonly searchFn?: (
    kind: SearchKind,
    filterState: PeopleFilterState,
  ) => Promise<readonly PeopleSelectorPerson[]>;
  /**
   * Finds whoever has a scanned ID. Defaults to `searchFn`, which finds nobody for users who receive no IDs.
   * Resolve to undefined if the user knows already that there is nobody.
   */
  readonly findByStudentId?: (
    id: string,
    source: ScanSource,
  ) => Promise<readonly PeopleSelectorPerson[] | undefined>;
  /** Searches all people when a scanned ID is not in the list. */
  readonly scansBeyondList?: boolean;
  /** The question before submitting. Resolve to false if it can't be done, once the user knows why. */
  readonly confirm?: (people: readonly PeopleSelectorPerson[]) => Promise<Notice | false>;
  /** Shown while submitting. */
  readonly progress?: Notice;
  /** Resolve to undefined to show no result and keep the selection. */
  readonly submitFn?: (
    people: readonly PeopleSelectorPerson[],
    submission: PeopleSelectorSubmission,
  ) => Promise<PeopleSelectorOutcome | undefined>;
  /** How its result dialogs look and sound. */
  readonly dialog?: Pick<PeopleSelectorDialogData, 'audioAlerts' | 'message'> & {
    readonly showProfilePicture?: boolean;
    /** Milliseconds after which a refusal counts as accepted; by default the dialog waits. */
    readonly refusalTimeout?: number;
  };
  /** What the codes of its refusals mean. */
  readonly refusalTexts?: Readonly<Record<string, RefusalText>>;
}

export interface PeopleSelectorSubmission {
  /** Undefined when the user pressed the button. */
  readonly source?: ScanSource;
  readonly isSecondaryAction?: boolean;
  /** These people were refused, and the user wants it done anyway. */
  readonly override?: boolean;
}

export interface PeopleSelectorOutcome {
  /** The hashes of the people for whom it succeeded. */
  readonly done: readonly string[];
  /** A person may be refused for several reasons. */
  readonly refused?: readonly PeopleSelectorRefusal[];
  /** Overrides the texts of the success dialog. */
  readonly success?: PeopleSelectorDialogData;
  /** Reports the success in a snackbar instead of the dialog. */
  readonly snackbar?: string;
  /** Shown when the user leaves the one refused person as they are. */
  readonly declined?: string;
}

/** Its own `title` and `message` override those of its code. */
export interface PeopleSelectorRefusal extends RefusalText {
  readonly personHash: string;
  readonly code: string;
  readonly canOverride: boolean;
  readonly details?: DetailRows;
  /** The buttons of its dialog. By default "<submit> anyway" and "Close". */
  readonly continueText?: string;
  readonly closeText?: string;
}

interface RefusalText {
  readonly title?: string;
  readonly message?: string;
}

export interface Notice {
  readonly heading: string;
  readonly message: string;
  readonly subMessage?: string;
  readonly isDestructive?: boolean;
}

export type CollectionSearch = (
  kind: SearchKind,
  filterState: PeopleFilterState,
  /** Archived people are listed, but can't be chosen. */
  includeArchived?: boolean,
) => Promise<PeopleSelectorPerson[]>;

type SearchKind = 'text' | 'file';
export type ScanSource = 'camera' | 'barcode';
export type SearchTool = ScanSource | 'file';
export type SearchFilter = 'groups' | 'lists' | 'grades' | 'roles';
