import type { Type } from '@angular/core';
import type { Permission } from '#domain/role/permission.ts';

/** A panel of settings beside the preview. */
export interface PreviewControlEntry {
  readonly title: string;
  readonly component: Type<unknown>;
  /** Needed is one of these. Without them, everybody gets the panel. */
  readonly atLeastOne?: readonly Permission[];
}
