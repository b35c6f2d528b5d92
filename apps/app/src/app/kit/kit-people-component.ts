/*
 * Shows avatars, person rows and role icons side by side in fixed sample states. The template
 * passes literals and four fields straight into the child components, and nothing here reacts to
 * input or changes after construction. One picture path is shared by the single avatars, the
 * cluster and the sample person, so changing it changes them together.
 */
import { Component } from '@angular/core';
import { SlAvatarClusterComponent } from '#ui/avatar/sl-avatar-cluster-component.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { SlPersonListElement } from '#ui/person/sl-person-list-element.ts';
import { SlPersonMinimalComponent } from '#ui/person/sl-person-minimal-component.ts';

/**
 * Each string serves as icon file name, alt text and loop key: 'teacher' loads
 * assets/roles/teacher.svg. An entry therefore has to be unique and spelled like its icon file.
 */
const ROLES = [
  'super-admin',
  'district-manager',
  'district',
  'school-manager',
  'owner',
  'manager',
  'teacher',
  'staff',
  'student-leader',
  'student',
  'parent',
  'attendee',
  'read-only',
  'kiosk',
];

@Component({
  selector: 'sl-kit-people',
  imports: [
    SlAvatarClusterComponent,
    SlAvatarComponent,
    SlPersonListElement,
    SlPersonMinimalComponent,
  ],
  template: `
    <div>
      <sl-avatar class="large" [src]="picture" />
      <sl-avatar [src]="picture" />
      <sl-avatar color="#86BFAC" [src]="picture" />
      <sl-avatar square [src]="picture" />
      <sl-avatar name="Tom Bell" />
      <sl-avatar />
      <sl-avatar-cluster [items]="group" />
    </div>
    <div>
      <sl-person-minimal [person]="ravi" />
      <sl-person-minimal [person]="{ firstName: 'Sam', lastName: 'Bellweather', archived: true }" />
    </div>
    <div>
      @for (role of roles; track role) {
        <img
          width="22"
          height="22"
          [src]="'assets/roles/' + role + '.svg'"
          [alt]="role"
          data-hint=""
        />
      }
    </div>
    <ul>
      <li><sl-person-list-element [person]="ravi" /></li>
      <li><sl-person-list-element showContent [person]="ravi">Going</sl-person-list-element></li>
    </ul>
  `,
  styleUrls: ['./kit-section.css', './kit-people-component.css'],
})
export class KitPeopleComponent {
  protected readonly roles = ROLES;
  protected readonly picture = 'sorla-icon.svg';
  /**
   * Eleven separate but equal entries. The initializer reads this.picture at once, so picture has
   * to stay declared above it, or each src would be undefined.
   */
  protected readonly group = Array.from({ length: 11 }, () => ({
    src: this.picture,
    name: 'Tom Bell',
  }));
  protected readonly ravi = {
    displayName: 'Ravi Menon',
    profileImageUrl: this.picture,
    badgeIconUrl: 'assets/roles/manager.svg',
    badgeIconColor: '#A190D8',
    badgeRoleName: 'Manager',
  };
}
