import { Component } from '@angular/core';

/**
 * The frame of a module's settings page: groups of settings, with the people who have rights beside
 * them.
 */
@Component({
  selector: 'sl-settings-page',
  template: `
    <div><ng-content /></div>
    <ng-content select="sl-membership-list-table" />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr) 23rem;
      align-items: start;
      gap: 1.5rem;
      padding: 1.5rem 1.75rem 3rem;
    }
    div {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1rem;
    }
    @media (width < 1120px) {
      :host {
        grid-template-columns: minmax(0, 1fr);
      }
    }
    @media (width < 960px) {
      :host {
        gap: 1rem;
        padding: 1rem;
      }
    }
  `,
})
export class SettingsPageComponent {}
