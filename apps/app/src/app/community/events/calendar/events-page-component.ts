import { Component } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { SlEventsHomeComponent } from './sl-events-home-component.ts';

/** The school's events, or those of the group whose page this is. */
@Component({
  selector: 'sl-events-page',
  imports: [RouterOutlet, SlEventsHomeComponent],
  template: `
    <sl-events-home />
    <router-outlet />
  `,
  styleUrl: './events-page.css',
})
export class EventsPageComponent {}
