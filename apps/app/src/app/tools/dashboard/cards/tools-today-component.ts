import { Component, booleanAttribute, computed, inject, input, resource } from '@angular/core';
import { Router } from '@angular/router';
import { BellSchedulePermissionsService } from '#app/school/schedules/bell-schedule-permissions-service.ts';
import {
  getScheduleProfileRoute,
  getScheduleToolsRoute,
} from '#app/school/schedules/get-schedule-route.ts';
import { StudentScheduleWidgetComponent } from '#app/school/schedules/components/student-schedule-widget-component.ts';
import { injectShownPerson } from '#app/session/shown-person.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';
import { type ScheduleItem, ScheduleItemType } from '#domain/schedule/schedule-item.ts';
import { ToolsRoutes } from '#domain/tools/tools-routes.ts';
import type { StudentSection } from '#generated/student_schedule';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlPlaceholderCardComponent } from '#ui/skeleton/sl-placeholder-card-component.ts';
import { SlPlaceholderTextComponent } from '#ui/skeleton/sl-placeholder-shapes.ts';
import { UserListFilterService } from '#ui/user-list/user-list-filter-service.ts';
import { homeroomToList, scheduleItemToList } from '../../my-class/my-class-lists.ts';
import { ToolsDashboardMessages } from '../tools-dashboard-messages.ts';
import { injectTodaysSchedule } from './inject-todays-schedule.ts';

/** Today's schedule of the person whose page is open. */
@Component({
  selector: 'sl-tools-today',
  imports: [
    SlLoadStatusComponent,
    SlPlaceholderCardComponent,
    SlPlaceholderTextComponent,
    StudentScheduleWidgetComponent,
  ],
  template: `
    <sl-load-status [source]="schedule.source" [failed]="messages.SCHEDULE_LOAD_ERROR">
      <sl-placeholder-card padding="large"
        ><sl-placeholder-text [lines]="10"
      /></sl-placeholder-card>
    </sl-load-status>
    @if (schedule.loaded(); as items) {
      <sl-student-schedule-widget
        [scheduleItems]="items"
        [hasMyClass]="hasMyClass()"
        [showHomeroom]="!!homerooms().length"
        [bellScheduleEnabledForCurrentUser]="bell.isBellScheduleEnabledForCurrentUser()"
        (viewAllPressed)="open(false)"
        (homeroomPressed)="openMyClass(homerooms())"
        (scheduleItemPressed)="press($event)"
      />
    }
  `,
  styles: ':host { display: block; }',
})
export class ToolsTodayComponent {
  private readonly navigation = inject(NavigationService);
  private readonly router = inject(Router);

  readonly isStudent = input(false, { transform: booleanAttribute });

  protected readonly bell = inject(BellSchedulePermissionsService);
  protected readonly messages = ToolsDashboardMessages;
  private readonly person = injectShownPerson();
  protected readonly schedule = injectTodaysSchedule(this.person, this.isStudent);

  /** My Class shows only the signed-in teacher's own classes. */
  protected readonly hasMyClass = () =>
    !this.person.isProfile &&
    this.navigation.canOpen(`${ToolsRoutes.ROOT}/${ToolsRoutes.MY_CLASS}`);
  private readonly userLists = inject(UserListFilterService);
  private readonly ownHomerooms = resource({
    params: () => this.hasMyClass() || undefined,
    loader: () => this.userLists.getLists('homeroomMine'),
  });
  protected readonly homerooms = computed(() =>
    (this.ownHomerooms.hasValue() ? this.ownHomerooms.value() : []).map(homeroomToList),
  );

  protected async press({
    isFlexActivity,
    schedule,
  }: {
    isFlexActivity: boolean;
    schedule: ScheduleItem | StudentSection;
  }): Promise<void> {
    await (this.hasMyClass()
      ? this.openMyClass([scheduleItemToList(schedule)])
      : this.open(isFlexActivity));
  }

  protected async openMyClass(lists: readonly unknown[]): Promise<void> {
    const queryParams = { lists: JSON.stringify(lists) };
    await this.router.navigate([ToolsRoutes.ROOT, ToolsRoutes.MY_CLASS], { queryParams });
  }

  /** Flex activities have two pages, one for students and one for staff who offer them. */
  protected async open(isFlexActivity: boolean): Promise<void> {
    const { isProfile, hash } = this.person;
    const own = (type: string) =>
      isProfile ? getScheduleProfileRoute(type, hash()) : getScheduleToolsRoute(type);
    const pages = [own(ScheduleItemType.BELL)];
    if (isFlexActivity) pages.unshift(own(ScheduleItemType.FLEX), ['flextime', 'activities']);
    const page = pages.find(path => this.navigation.canOpen(path.join('/')))!;
    await this.router.navigate(['/', ...page]);
  }
}
