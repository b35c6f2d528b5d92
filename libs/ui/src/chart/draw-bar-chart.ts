import {
  BarController,
  BarElement,
  CategoryScale,
  Chart,
  type ChartOptions,
  LinearScale,
  Tooltip,
} from 'chart.js';
import type { BarChartData } from './bar-chart-data.ts';

Chart.register(BarController, BarElement, CategoryScale, LinearScale, Tooltip);

const MOST_STEPS = 5;

/** Draws the chart in the current color scheme. Returns a function that removes it. */
export function drawBarChart(canvas: HTMLCanvasElement, data: BarChartData): () => void {
  const datasets = data.datasets.map(({ label, backgroundColor, data: values }) => {
    const color = resolveColor(canvas, backgroundColor);
    return { label, data: [...values], backgroundColor: color, hoverBackgroundColor: color };
  });
  const chart = new Chart(canvas, {
    type: 'bar',
    data: { labels: [...data.labels], datasets },
    options: chartOptions(canvas, data),
  });
  return () => chart.destroy();
}

function chartOptions(canvas: HTMLCanvasElement, data: BarChartData): ChartOptions<'bar'> {
  const { labels, datasets, hasLines, format, steps } = data;
  const color = (name: string) => resolveColor(canvas, `var(--sl-${name})`);
  const font = { family: getComputedStyle(canvas).fontFamily, size: 12 };
  const ticks = { font, color: color('text-muted') };
  const highest = Math.max(
    ...labels.map((_, index) => datasets.reduce((sum, { data }) => sum + (data[index] ?? 0), 0)),
  );
  const stepSize = steps.find(step => highest <= step * MOST_STEPS);

  return {
    animation: false,
    maintainAspectRatio: false,
    datasets: { bar: { maxBarThickness: 44 } },
    elements: {
      bar: {
        borderColor: color('bg-card'),
        borderWidth: { top: hasLines ? 1 : 0 },
        borderRadius: 4,
        // Half a pixel more closes the gaps between bars that end within a pixel.
        inflateAmount: hasLines ? 'auto' : 0.5,
      },
    },
    scales: {
      x: {
        stacked: true,
        grid: { display: false },
        border: { color: color('border-control') },
        ticks: { ...ticks, maxRotation: 0, autoSkipPadding: 16 },
      },
      y: {
        stacked: true,
        // Gives an empty chart a sensible axis.
        suggestedMax: stepSize ?? 1,
        grid: { color: color('border'), drawTicks: false },
        border: { display: false },
        ticks: {
          ...ticks,
          ...(stepSize ? { stepSize } : { maxTicksLimit: MOST_STEPS + 1 }),
          padding: 8,
          precision: 0,
          callback: value => format(Number(value)),
        },
      },
    },
    plugins: {
      tooltip: {
        displayColors: false,
        padding: 10,
        titleFont: font,
        bodyFont: font,
        backgroundColor: color('text'),
        titleColor: color('text-inverse'),
        bodyColor: color('text-inverse'),
        callbacks: {
          label: ({ dataset, raw }) =>
            [dataset.label, format(Number(raw))].filter(Boolean).join(': '),
        },
      },
    },
  };
}

/** A canvas can't use variables or `light-dark()`, so let the browser compute the color. */
function resolveColor(element: HTMLElement, color: string): string {
  element.style.color = color;
  return getComputedStyle(element).color;
}
