/*
 * Shows one student's face through the avatar component and keeps no state of its own. A student
 * with a file name gets the picture directive, and any other gets an avatar that receives the
 * profile image URL and the full name to fall back on.
 */
import { Component, input } from '@angular/core';
import { StudentPictureDirective } from '#app/session/id-photo/student-picture-directive.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import type { MyClassStudent } from '../state/my-class-types.ts';

/** The ID photo. Without one, the profile picture, and without that, the initials. */
@Component({
  selector: 'sl-tt-student-face',
  imports: [SlAvatarComponent, StudentPictureDirective],
  template: `
    @if (student().filename; as file) {
      <sl-avatar class="photo" [slStudentPicture]="file" [role]="'STUDENT'">&nbsp;</sl-avatar>
    } @else {
      <sl-avatar
        [src]="student().profileImageUrl"
        [name]="student().firstName + ' ' + student().lastName"
      />
    }
  `,
  styles: `
    :host {
      display: inline-flex;
    }
  `,
})
export class StudentFaceComponent {
  readonly student = input.required<MyClassStudent>();
}
