/*
 * Displays schedule items and, if asked, a homeroom row, and turns presses into outputs. Both
 * kinds of row share `press`, which tells them apart by whether an item was passed. The type
 * parameter keeps the caller's own item type, so `scheduleItemPressed` hands back an item with all
 * the properties that the caller put in.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, booleanAttribute, inject, input, output } from '@angular/core';
import { type ScheduleItem, ScheduleItemType } from '#domain/schedule/schedule-item.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { FormatTimeRangePipe } from '#ui/time/format-time-pipe.ts';
import { StudentScheduleWidgetMessages } from './student-schedule-messages.ts';

/** A `StudentSection`, or a `ScheduleItem` made from a flex registration. */
type WidgetItem = Pick<ScheduleItem, 'name' | 'period' | 'startTime' | 'endTime' | 'location'> & {
  /**
   * A plain string, so that items from both sources fit. Only the comparison in `isFlex` gives it
   * a meaning here.
   */
  readonly type: string;
};

/** Today's classes and flex activities. The caller loads them and handles presses. */
@Component({
  selector: 'sl-student-schedule-widget',
  imports: [
    FormatTimeRangePipe,
    NgTemplateOutlet,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlIconComponent,
  ],
  templateUrl: './student-schedule-widget-component.html',
  styleUrl: './student-schedule-widget-component.css',
})
export class StudentScheduleWidgetComponent<T extends WidgetItem> {
  /**
   * `undefined` is accepted, so a caller can bind a value that has not arrived yet.
   */
  readonly scheduleItems = input<readonly T[] | undefined>([]);
  /**
   * The transform lets the bare attribute `showHomeroom` count as true.
   */
  readonly showHomeroom = input(false, { transform: booleanAttribute });
  /** Adds to the items' accessible names that they open My Class. */
  readonly hasMyClass = input(false, { transform: booleanAttribute });
  readonly bellScheduleEnabledForCurrentUser = input(false, { transform: booleanAttribute });

  readonly viewAllPressed = output();
  readonly homeroomPressed = output();
  readonly scheduleItemPressed = output<{ isFlexActivity: boolean; schedule: T }>();

  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly messages = StudentScheduleWidgetMessages;

  /**
   * A row without an item is not a flex activity, since `?.` yields `undefined` there.
   */
  protected isFlex(item: T | undefined): boolean {
    return item?.type === ScheduleItemType.FLEX;
  }

  /** The homeroom has a row but no item. */
  protected press(schedule: T | undefined): void {
    // Items are objects and thus truthy, so only the homeroom's `undefined` reaches the `else`.
    if (schedule)
      this.scheduleItemPressed.emit({ isFlexActivity: this.isFlex(schedule), schedule });
    else this.homeroomPressed.emit();
  }
}
