import { Component, input } from '@angular/core';
import { injectShowStudentId } from '#app/shared/people-data/inject-show-student-id.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { PeopleProfileMessages } from './people-profile-messages.ts';
import type { ProfilePerson } from './people-view-profile-service.ts';

/** The card with the person's name, picture and role. */
@Component({
  selector: 'sl-pv-short-info-card',
  imports: [SlAvatarComponent],
  template: `
    <sl-avatar [src]="person().avatarUrl" [name]="person().firstName + ' ' + person().lastName" />
    <div class="name">
      <h2 class="header-md">{{ person().firstName }} {{ person().lastName }}</h2>
      <p>
        <img alt="" [src]="person().badgeIconUrl" />
        {{ person().badgeRoleName }}
      </p>
    </div>
    <dl>
      @if (showsIdNumber() && person().studentId) {
        <div>
          <dt>{{ messages.ID_NUMBER }}</dt>
          <dd>{{ person().studentId }}</dd>
        </div>
      }
      @if (person().grade; as grade) {
        <div>
          <dt>{{ messages.GRADE }}</dt>
          <dd>{{ grade }}</dd>
        </div>
      }
    </dl>
  `,
  styleUrl: './pv-short-info-card-component.css',
})
export class PvShortInfoCardComponent {
  readonly person = input.required<ProfilePerson>();

  protected readonly showsIdNumber = injectShowStudentId();
  protected readonly messages = PeopleProfileMessages;
}
