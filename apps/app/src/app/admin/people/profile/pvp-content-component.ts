import { Component, inject } from '@angular/core';
import { SlHomeContentComponent } from '#app/community/home/sl-home-content-component.ts';
import { PeopleViewProfileService } from './people-view-profile-service.ts';

/** The profile's tab with what the person has posted. */
@Component({
  selector: 'sl-pvp-content',
  imports: [SlHomeContentComponent],
  template: `
    @if (profile.person(); as person) {
      <sl-home-content
        [person]="{ hash: person.hash, displayName: person.firstName + ' ' + person.lastName }"
      />
    }
  `,
  styles: 'sl-home-content { padding: 0; }',
})
export default class PvpContentComponent {
  protected readonly profile = inject(PeopleViewProfileService);
}
