/*
 * Loads a person's classes for the current day and shows them in a widget, whose events lead to
 * the schedule tab. Access rights decide whether anything is requested at all. The loading status,
 * the widget and the navigation all depend on the one hash that the parent binds.
 */
import { Component, computed, inject, input, resource } from '@angular/core';
import { Router } from '@angular/router';
import { ScheduleItemType } from '#domain/schedule';
import { SlLoadStatusComponent } from '#ui/load-status';
import {
  BellSchedulePermissionsService,
  StudentScheduleService,
  getScheduleProfileRoute,
} from '#app/school/schedules';
import { StudentScheduleWidgetComponent } from '#app/school/schedules/components';
import { NavigationAccessChecker } from '#app/session';
import { STUDENT_SCHEDULE_ACCESS } from '../../../school/schedules/student-schedule-routes.ts';
import { PeopleProfileMessages } from './people-profile-messages.ts';

/** Today's classes on a profile's dashboard, where the Sorla uses schedules. */
@Component({
  selector: 'sl-pvp-schedule-block',
  imports: [SlLoadStatusComponent, StudentScheduleWidgetComponent],
  template: `
    <sl-load-status [source]="sections" [failed]="messages.SCHEDULE_ERROR" />
    @if (sections.hasValue()) {
      <sl-student-schedule-widget
        [scheduleItems]="sections.value()"
        [bellScheduleEnabledForCurrentUser]="bell.isBellScheduleEnabledForCurrentUser()"
        (viewAllPressed)="openTab(false)"
        (scheduleItemPressed)="openTab($event.isFlexActivity)"
      />
    }
  `,
  styles: `
    :host > * {
      margin-top: 1rem;
    }
  `,
})
export class PvpScheduleBlockComponent {
  private readonly accessChecker = inject(NavigationAccessChecker);
  private readonly router = inject(Router);
  private readonly service = inject(StudentScheduleService);
  protected readonly bell = inject(BellSchedulePermissionsService);

  readonly hash = input.required<string>();

  protected readonly messages = PeopleProfileMessages;
  private readonly isEnabled = computed(() =>
    this.accessChecker.canAccess({ accessRestrictions: STUDENT_SCHEDULE_ACCESS }),
  );
  protected readonly sections = resource({
    // Undefined parameters keep a resource idle, so without access the loader doesn't run and no
    // error can appear. A new hash or a change of access starts it again.
    params: () => (this.isEnabled() ? this.hash() : undefined),
    // The dates are created inside the loader, so a later load uses the day on which it runs, not
    // the day on which the block was created.
    loader: ({ params: hash }) => this.service.getStudentSchedule(hash, new Date(), new Date()),
  });

  protected openTab(isFlexActivity: boolean): void {
    // "View all" passes false and so opens the bell schedule, as does an ordinary class. Only a
    // flex activity leads to the flex schedule.
    const type = isFlexActivity ? ScheduleItemType.FLEX : ScheduleItemType.BELL;
    void this.router.navigate(getScheduleProfileRoute(type, this.hash()));
  }
}
