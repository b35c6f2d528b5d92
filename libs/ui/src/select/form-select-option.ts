/** One choice of a select. Callers may keep further fields in it. */
export interface FormSelectOption<T = unknown> {
  readonly label: string;
  readonly value: T;
  readonly disabled?: boolean | undefined;
  /** Said at the end of the row, for example that the option is no longer in use. */
  readonly contextLabel?: string | undefined;
  readonly icon?: string | undefined;
  readonly iconNamespace?: string | undefined;
  /** The icon's colour, as CSS. */
  readonly color?: string | undefined;
  /** The address of a small picture that stands before the label. */
  readonly picture?: string | undefined;
  /** At the end of a row that leads further. */
  readonly iconRight?: string | undefined;
  /** What a search looks at beside the label. */
  readonly keywords?: string | undefined;
  /** Names the row in tests. */
  readonly testId?: string | undefined;
}
