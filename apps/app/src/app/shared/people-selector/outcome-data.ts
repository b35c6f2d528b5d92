export type DetailRows = readonly (readonly [label: string, value: string])[];

export interface PeopleSelectorDialogData {
  /** Without it, "success". */
  readonly type?: 'success' | 'error';
  readonly audioAlerts?: boolean;
  /** Milliseconds after which it closes. Without them a success stays a moment, an error until answered. */
  readonly closeTimeout?: number | undefined;
  /** Usually whom it is about. */
  readonly title?: string | undefined;
  /** What happened. */
  readonly subTitle?: string | undefined;
  readonly message?: string | undefined;
  readonly extendedMessage?: string | undefined;
  readonly detailedMessage?: DetailRows | undefined;
  readonly profilePicture?: string | undefined;
  readonly canContinue?: boolean;
  readonly continueText?: string;
  readonly closeText?: string;
}

export interface PeopleSelectorDialogResult {
  readonly action: 'close' | 'continue';
}

/** One person and one reason; those of the same person are shown in one row. */
export interface PeopleSelectorSummaryEntry {
  readonly hash: string;
  readonly name: string;
  readonly status: 'success' | 'error';
  readonly reasons: readonly string[];
  /** An error that may not be overridden. */
  readonly readonly?: boolean;
  readonly advancedTooltip?: DetailRows | undefined;
  /** For the export only. */
  readonly reasonDescriptions?: string | undefined;
}

export interface PeopleSelectorSummaryData {
  readonly title: string;
  /** Follows the number of refused people. */
  readonly message: string;
  readonly subMessage?: string;
  readonly submitLabel?: string;
  readonly closeLabel?: string;
  /** Nobody can be picked. */
  readonly displayOnly?: boolean;
  readonly disableCloseConfirmDialog?: boolean;
  readonly errorsData: readonly PeopleSelectorSummaryEntry[];
}
