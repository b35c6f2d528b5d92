export type DetailRows = readonly (readonly [label: string, value: string])[];

export interface PeopleSelectorDialogData {
  /** Defaults to "success". */
  readonly type?: 'success' | 'error';
  readonly audioAlerts?: boolean;
  /**
   * When the dialog closes by itself, in milliseconds. By default, a success closes after a moment
   * and an error stays until it is answered.
   */
  readonly closeTimeout?: number | undefined;
  /** Usually the person's name. */
  readonly title?: string | undefined;
  /** The result in words. */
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

/** One reason for one person. Entries of the same person are shown in one row. */
export interface PeopleSelectorSummaryEntry {
  readonly hash: string;
  readonly name: string;
  readonly status: 'success' | 'error';
  readonly reasons: readonly string[];
  /** True for an error that can't be overridden. */
  readonly readonly?: boolean;
  readonly advancedTooltip?: DetailRows | undefined;
  /** Appears only in the export. */
  readonly reasonDescriptions?: string | undefined;
}

export interface PeopleSelectorSummaryData {
  readonly title: string;
  /** The text after the number of refused people. */
  readonly message: string;
  readonly subMessage?: string;
  readonly submitLabel?: string;
  readonly closeLabel?: string;
  /** True if nobody can be picked for another try. */
  readonly displayOnly?: boolean;
  readonly disableCloseConfirmDialog?: boolean;
  readonly errorsData: readonly PeopleSelectorSummaryEntry[];
}
