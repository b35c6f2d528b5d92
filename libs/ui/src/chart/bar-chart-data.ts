/** One series of a chart. The series stack in each bar. */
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
  readonly format: (value: number) => string;
  /** The steps that the value axis may count in, smallest first. Without them it picks whole numbers. */
  readonly steps: readonly number[];
}
