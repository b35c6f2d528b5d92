import type { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { HealthScoreKey } from '#domain/sorla-directory/health-score.ts';
import type { DashboardRow } from './dashboard-row.ts';

type Value = string | number | boolean | Date | undefined;
type FieldOf<T> = {
  [K in keyof DashboardRow]-?: DashboardRow[K] extends T ? K : never;
}[keyof DashboardRow];

export interface DashboardColumn {
  readonly id: string;
  /** The header in the exported sheet. */
  readonly label: string;
  /** The header on the screen. Defaults to the label. */
  readonly header?: string | undefined;
  /** The value for sorting and for the export. */
  readonly value: (row: DashboardRow) => Value;
  /** The format of the value in the table. Defaults to plain text. */
  readonly format?: 'percent' | 'tag';
  /** Returns the word that rates a score. */
  readonly quality?: (row: DashboardRow) => string | undefined;
  readonly width?: number;
  readonly superAdmin?: boolean;
  /** Whether the column belongs to the health preset. */
  readonly health?: boolean;
}

export function field(id: FieldOf<Value>, label: string, header?: string): DashboardColumn {
  return { id, label, header, value: row => row[id] };
}

export function moduleFlag(key: ModuleToggleKey, label: string, header?: string): DashboardColumn {
  return {
    id: `featureToggle.${key}`,
    label,
    header,
    width: 88,
    value: row => row.featureToggle?.[key],
  };
}

/** Returns a column with a percentage. Its value is undefined if there are no people to count. */
export function share(
  part: FieldOf<number>,
  whole: FieldOf<number>,
  label: string,
  header: string,
): DashboardColumn {
  const value = (row: DashboardRow) =>
    row[whole] ? Math.round((100 * row[part]) / row[whole]) : undefined;
  return { id: `${part}Pct`, label, header, value, format: 'percent' };
}

export function stat(key: string, label: string): DashboardColumn {
  const value = ({ sorlaHealthCheckStats: { [key]: entry } }: DashboardRow) =>
    typeof entry === 'object' ? entry.score : entry;
  return { id: `sorlaHealthCheckStats.${key}`, label, value };
}

export function score(name: keyof typeof HealthScoreKey, label: string): DashboardColumn {
  const key = HealthScoreKey[name];
  const quality = ({ sorlaHealthCheckStats: { [key]: entry } }: DashboardRow) =>
    typeof entry === 'object' ? entry.quality.toLowerCase() : undefined;
  return { ...stat(key, label), quality, superAdmin: true, health: true };
}
