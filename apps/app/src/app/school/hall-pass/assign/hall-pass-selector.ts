import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';

export interface HallPassAssignPayload {
  readonly typeId: number;
  readonly typeName: string;
  /** In minutes. */
  readonly duration: number;
  /**
   * An ISO 8601 text, because the selector stores its data as JSON. Undefined means that the pass
   * starts now.
   */
  readonly startDate?: string | undefined;
  readonly teacherAssignedHash: string;
  readonly teacherAssignedName: string;
  readonly note: string;
}

export const HallPassSelector = 'Hall Pass' as PeopleSelectorHandle<
  'Hall Pass',
  'assign',
  HallPassAssignPayload
>;
