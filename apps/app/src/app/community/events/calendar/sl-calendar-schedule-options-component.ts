import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import {
  EventCategory,
  getEventCategoryColor,
  getEventCategoryPrettyString,
} from '#domain/event/event-category.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { CalendarMessages } from './calendar-messages.ts';
import type { CalendarSettings } from './calendar-service.ts';

const CATEGORY_OPTIONS = [
  { label: CalendarMessages.ALL, value: '' },
  ...Object.values(EventCategory).map(value => ({
    label: getEventCategoryPrettyString(value),
    value,
    icon: 'circle',
    iconNamespace: 'sorla.behaviors',
    color: getEventCategoryColor(value),
  })),
];

/** The settings of the calendar or the list. They are applied with "Apply". */
@Component({
  selector: 'sl-calendar-schedule-options',
  imports: [FormCheckboxComponent, FormSelectComponent, SlBtnComponent, ToggleGroupComponent],
  template: `
    <h2>{{ showCalendarSettings() ? messages.CALENDAR_SETTINGS : messages.LIST_SETTINGS }}</h2>
    @if (showCalendarSettings()) {
      <sl-toggle-group
        [label]="messages.VIEW"
        [options]="views"
        [value]="draft().calendarView"
        (valueChange)="change({ calendarView: $any($event) })"
      />
      <sl-form-checkbox
        [checked]="!draft().excludeWeekend"
        (checkedChange)="change({ excludeWeekend: !$event })"
        >{{ messages.INCLUDE_WEEKENDS }}</sl-form-checkbox
      >
    } @else {
      <sl-toggle-group
        [label]="messages.EVENTS"
        [options]="periods"
        [value]="draft().showPastEvents"
        (valueChange)="change({ showPastEvents: $event === true })"
      />
    }
    @if (showGroups()) {
      <div>
        <h3 id="events-by-group">{{ messages.BY_GROUPS }}</h3>
        <sl-form-select
          condensed
          [floatingLabel]="false"
          [ariaLabel]="messages.BY_GROUPS"
          [options]="groupOptions()"
          [value]="draft().groupHashes?.[0] ?? ''"
          (valueChange)="change({ groupHashes: $event ? [$event] : undefined })"
        />
      </div>
    }
    <div>
      <h3>{{ messages.BY_CATEGORY }}</h3>
      <sl-form-select
        condensed
        [floatingLabel]="false"
        [ariaLabel]="messages.BY_CATEGORY"
        [options]="categoryOptions"
        [value]="draft().category ?? ''"
        (valueChange)="change({ category: $event || undefined })"
      />
    </div>
    <sl-btn wide (pressed)="submitted.emit(draft())">{{ messages.APPLY }}</sl-btn>
  `,
  styles: `
    :host {
      display: grid;
      gap: 1rem;
      width: 21.875rem;
      max-width: 100%;
      padding: 1.25rem;
    }
    h2 {
      font: var(--sl-type-label-xs);
      letter-spacing: 0.06em;
      text-transform: uppercase;
      color: var(--sl-text-muted);
    }
    h3 {
      margin-bottom: 0.375rem;
      font: var(--sl-type-label-md);
    }
    /* On phones, these settings open in a sheet that already has a title. */
    @media (width < 960px) {
      :host {
        width: auto;
        padding-top: 0.25rem;
      }
      h2 {
        display: none;
      }
    }
  `,
})
export class SlCalendarScheduleOptionsComponent {
  private readonly groups = inject(GroupsFacade);

  readonly settings = input.required<CalendarSettings>();
  readonly showCalendarSettings = input(true);
  /** Set this to false on a group's own pages. */
  readonly showGroups = input(true);

  readonly submitted = output<CalendarSettings>();

  protected readonly messages = CalendarMessages;
  protected readonly categoryOptions = CATEGORY_OPTIONS;
  protected readonly views = [
    { label: CalendarMessages.MONTH, value: 'month' },
    { label: CalendarMessages.WEEK, value: 'week' },
  ];
  protected readonly periods = [
    { label: CalendarMessages.PAST_EVENTS, value: true },
    { label: CalendarMessages.UPCOMING_EVENTS, value: false },
  ];
  protected readonly draft = linkedSignal(() => this.settings());
  protected readonly groupOptions = computed(() => {
    const { canAccessAllGroups, getAllGroups, getMyGroups } = this.groups;
    const offered = canAccessAllGroups() ? getAllGroups() : getMyGroups();
    return [
      { label: CalendarMessages.ALL, value: '' },
      ...offered.map(({ name, hash }) => ({ label: name, value: hash })),
    ];
  });

  protected change(changes: Partial<CalendarSettings>): void {
    this.draft.update(draft => ({ ...draft, ...changes }));
  }
}
