/*
 * Hands the person loaded by the profile's frame to the list of posts, and stays empty until there
 * is one. It provides no service of its own, so it works only below that frame.
 */
import { Component, inject } from '@angular/core';
import { SlHomeContentComponent } from '#app/community/home/sl-home-content-component.ts';
import { PeopleViewProfileService } from './people-view-profile-service.ts';

/** The tab with the person's posts. */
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
