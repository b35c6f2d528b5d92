import type { Routes } from '@angular/router';
import { KioskComponent } from './kiosk-component.ts';
import { KioskMessages } from './kiosk-messages.ts';

export default [
  { path: '', component: KioskComponent, title: KioskMessages.TITLE },
] satisfies Routes;
