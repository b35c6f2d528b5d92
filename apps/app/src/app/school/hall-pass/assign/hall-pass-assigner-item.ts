import type { AssignerItem } from '#app/shared/selection-assigner/selection-assigner-action.ts';

export interface HallPassAssignerItem extends AssignerItem {
  /** The default duration of the type in minutes, or 0. */
  readonly duration: number;
  readonly requireTeacherApproval: boolean;
}
