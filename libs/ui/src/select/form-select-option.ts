/** An option of a select. Callers may add further fields. */
export interface FormSelectOption<T = unknown> {
  readonly label: string;
  readonly value: T;
  readonly disabled?: boolean | undefined;
  /** Whether the option stays selected. Set `disabled` too. */
  readonly isFixed?: boolean | undefined;
  /**
   * Additional information at the end of the row, for example that the option is no longer in use.
   */
  readonly contextLabel?: string | undefined;
  readonly icon?: string | undefined;
  readonly iconNamespace?: string | undefined;
  /** The icon's colour, as CSS. */
  readonly color?: string | undefined;
  /** The URL of a small picture before the label. */
  readonly picture?: string | undefined;
  /** An icon at the end of the row, for rows that open a further level. */
  readonly iconRight?: string | undefined;
  /** Additional words that the search finds. */
  readonly keywords?: string | undefined;
  /** Names the row in tests. */
  readonly testId?: string | undefined;
}
