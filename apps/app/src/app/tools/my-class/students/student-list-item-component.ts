import { Component, booleanAttribute, computed, input } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { HallPassPillComponent } from './pills/hall-pass-pill-component.ts';
import { PillMenuComponent } from './pills/pill-menu-component.ts';
import { StudentCardBase } from './student-card-base.ts';
import { StudentFaceComponent } from './student-face-component.ts';

/** A student as a row of the list layout. One button covers the row, as it does on the card. */
@Component({
  selector: 'tr[sl-tt-student-list-item]',
  imports: [
    HallPassPillComponent,
    PillMenuComponent,
    SlBtnComponent,
    SlPressComponent,
    StudentFaceComponent,
  ],
  templateUrl: './student-list-item-component.html',
  styleUrls: ['./student-row.css', './student-checkbox.css', './student-list-item-component.css'],
  host: {
    role: 'row',
    class: 'row',
    '[class.selected]': 'selected()',
    '[class.pulse]': 'showPulse()',
    '[class.is-overdue]': 'hallPass()?.status?.state === states.OVERDUE',
  },
})
export class StudentListItemComponent extends StudentCardBase {
  /** Whether any student was praised since the page was opened. All rows then have the column. */
  readonly praisesAssigned = input(false, { transform: booleanAttribute });
  readonly guidancesAssigned = input(false, { transform: booleanAttribute });

  protected readonly activityName = computed(
    () => this.upcomingFlexActivity()?.activity?.name ?? '',
  );
}
