import type { Type } from '@angular/core';
import type { Permission } from '#domain/role/permission.ts';

/** A panel with settings beside the preview. */
export interface PreviewControlEntry {
  readonly title: string;
  readonly component: Type<unknown>;
  /** One of these permissions is needed. If undefined, everybody gets the panel. */
  readonly atLeastOne?: readonly Permission[];
}
