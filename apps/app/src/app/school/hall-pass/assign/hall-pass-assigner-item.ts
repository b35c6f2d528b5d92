import type { AssignerItem } from '#app/shared/selection-assigner';

export interface HallPassAssignerItem extends AssignerItem {
  /** The type's default minutes, or 0. */
  readonly duration: number;
  readonly requireTeacherApproval: boolean;
}
