import type { PeopleFilterState } from '#app/shared/people-data';
import type { DetailRows, PeopleSelectorDialogData } from './outcome/outcome-data.ts';
import type { PeopleSelectorPerson } from './people-selector-person.ts';

/**
 * What a feature does with chosen people. It is called once for each opening, where it can `inject`, with
 * the `data` of whoever opened it. It shows nothing: the selector asks, reports and offers overrides.
 */
export type PeopleSelectorForm<Data = object> = (opening: {
  readonly data: Data;
  readonly title: string | undefined;
  /** The usual search, for pages that add to it or narrow it. */
  readonly collectionSearch: CollectionSearch;
}) => PeopleSelectorFormConfig;

interface PeopleSelectorFormConfig {
  /** Unless the opener gives one. */
  readonly title?: string;
  /** By their paths, in the order of their chips. */
  readonly pages: Readonly<Record<string, PeopleSelectorPage>>;
}

export interface PeopleSelectorPage {
  readonly text: {
    /** On its chip. */
    readonly title: string;
    /** "Check in" also makes "Check in denied", "Check in anyway" and "Check in summary". */
    readonly submit: string;
    /** "checked in" makes "Checked in", "3 people checked in" and "… could not be checked in". */
    readonly done?: string;
    /** Told, with the reason, when `submitFn` fails. */
    readonly failed?: string;
    readonly secondaryActionLabel?: string;
  };
  /** A "list" is fetched whole and narrowed on the device; a "search" asks for each search. */
  readonly type?: 'search' | 'list';
  /** 0 or none: any number. */
  readonly maxSelection?: number;
  readonly isReadOnly?: boolean;
  /** Its chip can't be pressed; who opens it comes to the first other page. */
  readonly isDisabled?: boolean;
  /** Without them, all. A scan acts at once on whoever has that ID. */
  readonly searchTools?: readonly SearchTool[];
  /** Without them, all. */
  readonly filters?: readonly SearchFilter[];
  /** Help above the results. */
  readonly tooltip?: string;
  /** Without it, `collectionSearch`. A list is fetched again after each submit. */
  readonly searchFn?: (
    kind: SearchKind,
    filterState: PeopleFilterState,
  ) => Promise<readonly PeopleSelectorPerson[]>;
  /** A scanned ID that a list doesn't hold is looked for among all people. */
  readonly scansBeyondList?: boolean;
  /** What to ask before anything is done, and what to show while it is. */
  readonly confirm?: (people: readonly PeopleSelectorPerson[]) => Notice;
  readonly progress?: Notice;
  /** Answers nothing where there is nothing to tell; the selection then stays. */
  readonly submitFn?: (
    people: readonly PeopleSelectorPerson[],
    submission: PeopleSelectorSubmission,
  ) => Promise<PeopleSelectorOutcome | undefined>;
  /** How its result dialogs look and sound. */
  readonly dialog?: Pick<PeopleSelectorDialogData, 'audioAlerts' | 'message'> & {
    readonly showProfilePicture?: boolean;
    /** Milliseconds after which a refusal counts as accepted; without them it waits. */
    readonly refusalTimeout?: number;
  };
  /** What the codes of its refusals mean. */
  readonly refusalTexts?: Readonly<Record<string, RefusalText>>;
}

export interface PeopleSelectorSubmission {
  /** None where the button was pressed. */
  readonly source?: ScanSource;
  readonly isSecondaryAction?: boolean;
  /** These people were refused, and the user wants it done anyway. */
  readonly override?: boolean;
}

export interface PeopleSelectorOutcome {
  /** The hashes of those for whom it was done. */
  readonly done: readonly string[];
  /** A person may be refused for several reasons. */
  readonly refused?: readonly PeopleSelectorRefusal[];
  /** Other words for the dialog that tells of success. */
  readonly success?: PeopleSelectorDialogData;
}

/** Its own `title` and `message` go before those of its code. */
export interface PeopleSelectorRefusal extends RefusalText {
  readonly personHash: string;
  readonly code: string;
  readonly canOverride: boolean;
  readonly details?: DetailRows;
}

interface RefusalText {
  readonly title?: string;
  readonly message?: string;
}

export interface Notice {
  readonly heading: string;
  readonly message: string;
}

export type CollectionSearch = (
  kind: SearchKind,
  filterState: PeopleFilterState,
  /** They are listed as such, and can't be chosen. */
  includeArchived?: boolean,
) => Promise<PeopleSelectorPerson[]>;

type SearchKind = 'text' | 'file';
export type ScanSource = 'camera' | 'barcode';
export type SearchTool = ScanSource | 'file';
export type SearchFilter = 'lists' | 'grades' | 'roles';
