import type { PeopleFilterState } from '#app/shared/people-data/ps-collection-search-impl-service.ts';
import type { DetailRows, PeopleSelectorDialogData } from './outcome-data.ts';
import type { PeopleSelectorPerson } from './people-selector-person.ts';

/**
 * What a feature does with the people whom the user chooses. It is called once for each opening, in
 * an injection context, with the caller's `data`. It renders nothing: the selector asks for
 * confirmation, shows results and offers overrides.
 */
export type PeopleSelectorForm<Data = object> = (opening: {
  readonly data: Data;
  readonly title: string | undefined;
  /** The default search, which pages can extend or limit. */
  readonly collectionSearch: CollectionSearch;
}) => PeopleSelectorFormConfig;

interface PeopleSelectorFormConfig {
  /** Used unless the caller passes a title. */
  readonly title?: string;
  /** The pages by path, in the order of their chips. */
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
    /** The message when `submitFn` fails. The reason is added to it. */
    readonly failed?: string;
    readonly secondaryActionLabel?: string;
  };
  /**
   * The people of a "list" are all fetched and then filtered on the device. A "search" calls the
   * backend each time.
   */
  readonly type?: 'search' | 'list';
  /** 0 or undefined means no limit. */
  readonly maxSelection?: number;
  readonly isReadOnly?: boolean;
  /** Disables the chip. If the page is opened, the first enabled one is shown instead. */
  readonly isDisabled?: boolean;
  /**
   * The search tools to offer. Defaults to all. A scan immediately submits the person with that ID.
   */
  readonly searchTools?: readonly SearchTool[];
  /** The filters to offer. Defaults to all. */
  readonly filters?: readonly SearchFilter[];
  /** A help text above the results. */
  readonly tooltip?: string;
  /** Defaults to `collectionSearch`. A list is fetched again after each submission. */
  readonly searchFn?: (
    kind: SearchKind,
    filterState: PeopleFilterState,
  ) => Promise<readonly PeopleSelectorPerson[]>;
  /**
   * Finds the person with a scanned ID. Defaults to `searchFn`, which finds nobody for users who
   * don't receive IDs. Resolve to undefined if the user has already been told that there is nobody.
   */
  readonly findByStudentId?: (
    id: string,
    source: ScanSource,
  ) => Promise<readonly PeopleSelectorPerson[] | undefined>;
  /** Searches all people when a scanned ID is not in the list. */
  readonly scansBeyondList?: boolean;
  /**
   * The question before submitting. Resolve to false if the people can't be submitted, after telling
   * the user why.
   */
  readonly confirm?: (people: readonly PeopleSelectorPerson[]) => Promise<Notice | false>;
  /** The notice that is shown while submitting. */
  readonly progress?: Notice;
  /** Submits the people. Resolve to undefined to keep the selection and show no result. */
  readonly submitFn?: (
    people: readonly PeopleSelectorPerson[],
    submission: PeopleSelectorSubmission,
  ) => Promise<PeopleSelectorOutcome | undefined>;
  /**
   * Set this if `submitFn` asks the user something, and count its calls with `RunningSaves`. Otherwise, other
   * tabs would wait for the answer before they change the Sorla.
   */
  readonly asksUser?: boolean;
  /** The look and sound of the result dialogs. */
  readonly dialog?: Pick<PeopleSelectorDialogData, 'audioAlerts' | 'message'> & {
    readonly showProfilePicture?: boolean;
    /**
     * After how many milliseconds a refusal is accepted automatically. By default, the dialog waits
     * for the user.
     */
    readonly refusalTimeout?: number;
  };
  /** The texts for the codes of its refusals. */
  readonly refusalTexts?: Readonly<Record<string, RefusalText>>;
}

export interface PeopleSelectorSubmission {
  /** The tool that scanned the ID. Undefined if the user pressed the button. */
  readonly source?: ScanSource;
  readonly isSecondaryAction?: boolean;
  /** True if the people were refused and the user wants to override that. */
  readonly override?: boolean;
}

export interface PeopleSelectorOutcome {
  /** The hashes of the people for whom the action succeeded. */
  readonly done: readonly string[];
  /** A person may be refused for several reasons. */
  readonly refused?: readonly PeopleSelectorRefusal[];
  /** Overrides the texts of the success dialog. */
  readonly success?: PeopleSelectorDialogData;
  /** Reports the success in a snackbar instead of the dialog. */
  readonly snackbar?: string;
  /** Shown if the user accepts the refusal of a single person. */
  readonly declined?: string;
}

/** A refusal of one person. Its own `title` and `message` override the texts for its code. */
export interface PeopleSelectorRefusal extends RefusalText {
  readonly personHash: string;
  readonly code: string;
  readonly canOverride: boolean;
  readonly details?: DetailRows;
  /** The labels of the dialog's buttons. They default to "<submit> anyway" and "Close". */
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
