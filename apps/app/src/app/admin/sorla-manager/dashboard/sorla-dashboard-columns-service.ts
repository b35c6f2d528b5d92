/*
 * Works out which dashboard columns the user can choose and which are shown. The permission
 * narrows the sections of the menu, the menu yields the available columns, and those that aren't
 * in the hidden set are displayed. Because the set holds what is hidden, a column is visible until
 * something hides it.
 */
import { Service, computed, inject } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import type { ValueOf } from '#domain/type/value-of.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { sessionSignal } from '#app/session/session-key.ts';
import type { DashboardColumn } from './dashboard-column.ts';
import { COLUMN_SECTIONS, NAME_COLUMN } from './dashboard-columns.ts';

export const DashboardColumnPreset = { ALL: 'all', HEALTH: 'health' } as const;
export type DashboardColumnPreset = ValueOf<typeof DashboardColumnPreset>;

/**
 * The dashboard columns that are available to the user, and the visible ones. The choice isn't
 * stored.
 */
@Service()
export class SorlaDashboardColumnsService {
  private readonly permissions = inject(PermissionsService);
  /**
   * Compares columns by identity, so callers have to pass the objects from toggleOptions and not
   * copies.
   */
  private readonly hidden = sessionSignal<ReadonlySet<DashboardColumn>>(() => new Set());

  readonly columnPreset = sessionSignal<DashboardColumnPreset>(() => DashboardColumnPreset.ALL);

  /** The sections of the column menu, each with its checkboxes. */
  readonly toggleOptions = computed(() => {
    const isSuperAdmin = this.permissions.hasPermission(Permission.SUPERADMIN);
    return Object.entries(COLUMN_SECTIONS)
      .map(([label, options]) => ({
        label,
        options: Object.entries(options)
          .map(([label, all]) => ({
            label,
            columns: all.filter(one => isSuperAdmin || !one.superAdmin),
          }))
          .filter(({ columns }) => columns.length),
      }))
      .filter(({ options }) => options.length);
  });
  private readonly available = computed(() => [
    NAME_COLUMN,
    ...this.toggleOptions().flatMap(({ options }) => options.flatMap(({ columns }) => columns)),
  ]);
  readonly displayedColumns = computed(() =>
    this.available().filter(one => !this.hidden().has(one)),
  );

  countShown(columns: readonly DashboardColumn[]): number {
    return columns.filter(one => !this.hidden().has(one)).length;
  }

  /** Hides the group's columns if all of them are visible. Otherwise, shows all of them. */
  toggleDisplayedColumn(columns: readonly DashboardColumn[]): void {
    // Taking the group out first keeps the choices made for other groups. If one of three columns
    // is hidden, countShown returns 2 and all three are shown; the next call hides all three.
    const others = [...this.hidden()].filter(one => !columns.includes(one));
    const isShown = this.countShown(columns) === columns.length;
    this.hidden.set(new Set(isShown ? [...others, ...columns] : others));
  }

  switchColumnPreset(preset: DashboardColumnPreset): void {
    const isHealth = preset === DashboardColumnPreset.HEALTH;
    // Replaces the whole set, so earlier choices for single groups are lost. For ALL, the test
    // fails for every column and nothing stays hidden.
    this.hidden.set(new Set(this.available().filter(({ health }) => isHealth && !health)));
    this.columnPreset.set(preset);
  }
}
