import type { Routes } from '@angular/router';
import { EventManageMessages as messages } from './event-manage-messages.ts';
import { eventManagerGuard } from './event-manager-guard.ts';

const canActivate = [eventManagerGuard];

/** The overlays about the people of an event. Everybody who sees the event may see its guests. */
export default [
  {
    path: 'guests/:hash',
    title: messages.RESPONDED,
    loadComponent: () => import('./event-going-people-component.ts'),
  },
  {
    path: 'invite-people/:hash',
    title: messages.INVITED,
    canActivate,
    loadComponent: () => import('./event-invite-people-component.ts'),
  },
  {
    path: 'managers/:hash',
    title: messages.MANAGERS,
    canActivate,
    loadComponent: () => import('./event-manager-people-component.ts'),
  },
  {
    path: 'tickets/:hash',
    title: messages.TICKETS,
    canActivate,
    loadComponent: () => import('./event-tickets-component.ts'),
  },
  {
    path: 'event-ticket-holder-upload/:hash',
    title: messages.UPLOAD,
    canActivate,
    loadComponent: () => import('./event-ticket-holder-upload-component.ts'),
  },
] satisfies Routes;
