import { Component } from '@angular/core';
import { HALL_PASS_STATUS_COLOR } from '#app/school/hall-pass/pass-status.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { HallPassPillComponent } from './pills/hall-pass-pill-component.ts';
import { PillMenuComponent } from './pills/pill-menu-component.ts';
import { StudentCardBase } from './student-card-base.ts';
import { StudentFaceComponent } from './student-face-component.ts';

/**
 * A student as a card. One button covers the card and selects the student. The pills lie above that
 * button.
 */
@Component({
  selector: 'sl-tt-student-card',
  imports: [
    HallPassPillComponent,
    PillMenuComponent,
    SlBtnComponent,
    SlPressComponent,
    SlTagComponent,
    StudentFaceComponent,
  ],
  templateUrl: './student-card-component.html',
  styleUrls: ['./student-checkbox.css', './student-card-component.css'],
  host: {
    '[class.selected]': 'selected()',
    '[class.pulse]': 'showPulse()',
    '[class.is-pending]': 'hallPass()?.status?.state === states.PENDING_APPROVAL',
    '[class.is-overdue]': 'hallPass()?.status?.state === states.OVERDUE',
  },
})
export class StudentCardComponent extends StudentCardBase {
  protected readonly colors = HALL_PASS_STATUS_COLOR;
}
