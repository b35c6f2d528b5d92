import { DialogRef } from '@angular/cdk/dialog';
import {
  Component,
  ElementRef,
  type TemplateRef,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { EventStatus } from '#domain/event/event-status.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { SlBottomSheetComponent } from '#ui/sheet/sl-bottom-sheet-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { EventManagerRoutes } from '../event-manager-routes.ts';
import { CalendarMessages } from './calendar-messages.ts';
import {
  CalendarService,
  type CalendarSettings,
  MY_EVENTS,
  type QuickFilter,
} from './calendar-service.ts';
import { SlCalendarScheduleOptionsComponent } from './sl-calendar-schedule-options-component.ts';

const QUICK_FILTERS: readonly { label: string; value: QuickFilter }[] = [
  { label: CalendarMessages.ALL_EVENTS, value: EventStatus.NONE },
  { label: CalendarMessages.MY_EVENTS, value: MY_EVENTS },
  { label: CalendarMessages.INVITED_TO, value: EventStatus.INVITED },
  { label: CalendarMessages.MAYBE, value: EventStatus.INTERESTED },
  { label: CalendarMessages.GOING, value: EventStatus.GOING },
  { label: CalendarMessages.CANT_GO, value: EventStatus.NOT_GOING },
];

/**
 * The bar above the calendar and the list of events. It belongs to a page whose routes have both as
 * children, such as that of a group.
 */
@Component({
  selector: 'sl-events-home',
  imports: [
    FormSelectComponent,
    SlBottomSheetComponent,
    SlBtnComponent,
    SlCalendarScheduleOptionsComponent,
    ToggleGroupComponent,
  ],
  template: `
    <sl-toggle-group
      [label]="messages.EVENTS"
      [options]="pages"
      [value]="page()"
      (valueChange)="openPage($event)"
    />
    <sl-form-select
      condensed
      [floatingLabel]="false"
      [ariaLabel]="messages.QUICK_FILTER"
      [options]="quickFilters"
      [value]="service.settings().quickFilter"
      (valueChange)="service.setQuickFilter($event)"
    />
    <span #cog [class.open]="calendarScheduleOptionsOpened()">
      <sl-btn
        variant="icon-secondary"
        [icon]="calendarScheduleOptionsOpened() ? 'settings-active' : 'sl-sorla-menu-o'"
        [active]="calendarScheduleOptionsOpened()"
        (pressed)="openCalendarOptions(options)"
        >{{ messages.SETTINGS }}</sl-btn
      >
    </span>
    <ng-template #options>
      @let isCalendar = page() !== routes.SCHEDULE;
      <sl-bottom-sheet [title]="isCalendar ? messages.CALENDAR_SETTINGS : messages.LIST_SETTINGS">
        <sl-calendar-schedule-options
          [settings]="service.settings()"
          [showCalendarSettings]="isCalendar"
          [showGroups]="!groups.currentGroupHash()"
          (submitted)="applyOptions($event)"
        />
      </sl-bottom-sheet>
    </ng-template>
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      align-items: center;
      gap: 0.625rem;
    }
    sl-form-select {
      width: 11.5rem;
      min-width: 0;
      margin-left: auto;
    }
    span {
      display: flex;
      transition: rotate 150ms;
    }
    .open {
      rotate: 45deg;
    }
    @media (width < 960px) {
      :host {
        gap: 0.5rem;
      }
      sl-form-select {
        flex: 0 1 11.5rem;
      }
    }
    /* There is no room for the filter's text beside the other two controls. */
    @media (width < 360px) {
      :host {
        flex-wrap: wrap;
        justify-content: space-between;
      }
      sl-form-select {
        order: 1;
        flex: 1 0 100%;
      }
    }
  `,
})
export class SlEventsHomeComponent {
  private readonly host = inject(OverlayHost);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly cog = viewChild.required<ElementRef<HTMLElement>>('cog');
  private layer: DialogRef | undefined;
  protected readonly groups = inject(GroupsFacade);
  protected readonly service = inject(CalendarService);

  protected readonly messages = CalendarMessages;
  protected readonly routes = EventManagerRoutes;
  protected readonly quickFilters = QUICK_FILTERS;
  protected readonly pages = [
    { label: CalendarMessages.CALENDAR, value: EventManagerRoutes.CALENDAR },
    { label: CalendarMessages.LIST, value: EventManagerRoutes.SCHEDULE },
  ];
  protected readonly calendarScheduleOptionsOpened = signal(false);
  protected readonly page = computed(() => {
    this.router.lastSuccessfulNavigation();
    return this.route.snapshot.firstChild?.url[0]?.path;
  });

  protected openPage(page: unknown): void {
    void this.router.navigate([page], { relativeTo: this.route });
  }

  protected openCalendarOptions(options: TemplateRef<unknown>): void {
    this.calendarScheduleOptionsOpened.set(true);
    this.layer = this.host.openPopover<unknown>(this.cog().nativeElement, options, {
      ariaLabel: this.messages.SETTINGS,
    });
    this.layer.closed.subscribe(() => this.calendarScheduleOptionsOpened.set(false));
  }

  protected applyOptions(settings: CalendarSettings): void {
    const { groupHashes, ...changes } = settings;
    // On a group's page, the group comes from the page, so don't store it.
    void this.service.updateSettings(
      this.groups.currentGroupHash() ? changes : { ...changes, groupHashes },
    );
    this.layer?.close();
  }
}
