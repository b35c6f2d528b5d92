/*
 * Shows a button for each of the holder's present classes, with an icon by type and the location
 * if there is one. The parent supplies the classes and the holder's hash. That hash and the user's
 * access decide whether the buttons are enabled, and a click leads to the schedule page for the
 * item's type.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { ScheduleItemType } from '#domain/schedule/schedule-item.ts';
import type { StudentSection } from '#generated/student_schedule';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { getScheduleToolsRoute } from '#app/school/schedules/get-schedule-route.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { NavigationAccessChecker } from '#app/session/navigation-access-checker.ts';
import { STUDENT_SCHEDULE_ACCESS } from '../../../school/schedules/student-schedule-routes.ts';

/**
 * The holder's present class or activity. On the user's own ID, a class links to their schedule.
 */
@Component({
  selector: 'sl-view-id-schedule',
  imports: [SlIconComponent],
  template: `
    @for (item of currentClasses(); track $index) {
      <button type="button" [disabled]="!mayOpen()" (click)="onScheduleClicked(item)">
        <sl-icon [iconName]="item.type === FLEX ? 'sl-flextime-menu-o' : 'sl-schedule'" />
        <b class="lines lines-1">{{ item.name }}</b>
        @if (item.location) {
          <span><sl-icon iconName="sl-location" />{{ item.location }}</span>
        }
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 0.5rem;
    }
    button {
      --sl-icon-size: 1.25rem;
      display: flex;
      align-items: center;
      gap: 0.625rem;
      height: 2.75rem;
      padding: 0 0.875rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
      color: var(--sl-text);
      font: var(--sl-type-body-sm);
      text-align: left;
    }
    span {
      --sl-icon-size: 1rem;
      display: flex;
      align-items: center;
      gap: 0.25rem;
      margin-left: auto;
      color: var(--sl-text-muted);
      white-space: nowrap;
    }
  `,
})
export class ViewIdScheduleComponent {
  private readonly access = inject(NavigationAccessChecker);
  private readonly ownHash = inject(AuthInfoService).authPersonHash;
  private readonly router = inject(Router);

  /** The hash of the ID's holder. */
  readonly hash = input.required<string>();
  /**
   * Can hold several items at the same time. For an empty list no button is rendered.
   */
  readonly currentClasses = input.required<readonly StudentSection[]>();

  /**
   * A template can reach only members of its class, so the imported enum value is repeated here.
   */
  protected readonly FLEX = ScheduleItemType.FLEX;
  /**
   * Both conditions are needed. The route is built from the item's type alone and names no person,
   * so from another holder's ID it couldn't lead to that holder's schedule. The access check
   * covers users who may not open the schedule page at all.
   */
  protected readonly mayOpen = computed(
    () =>
      this.hash() === this.ownHash() &&
      this.access.canAccess({ accessRestrictions: STUDENT_SCHEDULE_ACCESS }),
  );

  /**
   * A disabled button fires no click, so `mayOpen` isn't checked again here.
   */
  protected async onScheduleClicked({ type }: StudentSection): Promise<void> {
    // One navigation changes both outlets: the schedule opens in the primary one, and null empties
    // the outlet `o`. In two separate steps, the first would leave the other outlet as it was for
    // a moment.
    await this.router.navigate([{ outlets: { primary: getScheduleToolsRoute(type), o: null } }]);
  }
}
