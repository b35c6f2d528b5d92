import { inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { EventStatus } from '#domain/event/event-status.ts';
import { toEnumValue } from '#domain/type/enum-value.ts';
import { CalendarMessages } from './calendar/calendar-messages.ts';
import { CalendarService } from './calendar/calendar-service.ts';
import { EventsPageComponent } from './calendar/events-page-component.ts';
import { EventManagerRoutes } from './event-manager-routes.ts';

const { CALENDAR, SCHEDULE } = EventManagerRoutes;

/**
 * The calendar and the list of events, with the bar above them. Group pages use these routes too.
 */
export default [
  {
    path: '',
    component: EventsPageComponent,
    children: [
      {
        path: CALENDAR,
        title: CalendarMessages.CALENDAR,
        data: { searchScope: 'content' },
        loadComponent: async () =>
          (await import('./calendar/events-calendar-page-component.ts'))
            .EventsCalendarPageComponent,
      },
      {
        path: SCHEDULE,
        title: CalendarMessages.LIST,
        data: { searchScope: 'content' },
        loadComponent: async () =>
          (await import('./calendar/events-list-page-component.ts')).EventsListPageComponent,
      },
      {
        // The notice about pending invitations links to "schedule/INVITED".
        path: `${SCHEDULE}/:quickFilter`,
        redirectTo: ({ params }) => {
          const quickFilter = toEnumValue(EventStatus, params['quickFilter'], EventStatus.NONE);
          inject(CalendarService).setQuickFilter(quickFilter);
          return SCHEDULE;
        },
      },
      { path: '', pathMatch: 'full', redirectTo: CALENDAR },
    ],
  },
] satisfies Routes;
