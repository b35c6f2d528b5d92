export type { BarChartDataset } from './bar-chart-data.ts';
export { SlBarChartComponent } from './sl-bar-chart-component.ts';
