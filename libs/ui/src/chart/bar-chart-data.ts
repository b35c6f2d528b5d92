/** One series of a chart. Each bar stacks all series. */
export interface BarChartDataset {
  readonly label: string;
  /** Any CSS colour, including `var(--…)`. */
  readonly backgroundColor: string;
  /** One value for each label of the chart. */
  readonly data: readonly number[];
}

export interface BarChartData {
  readonly labels: readonly string[];
  readonly datasets: readonly BarChartDataset[];
  /** Whether the series are told apart. Without lines, those of one color look like one. */
  readonly hasLines: boolean;
  readonly format: (value: number) => string;
  /**
   * The possible distances between the marks on the value axis, smallest first. By default, the
   * axis uses whole numbers.
   */
  readonly steps: readonly number[];
}
