import { Component } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { SlEventsHomeComponent } from './sl-events-home-component.ts';

/** The events of the school, or of the group whose page is open. */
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
