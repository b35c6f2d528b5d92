/*
 * Renders a person's avatar beside their name and a short list of details. A stored picture file
 * takes priority: with a `filename`, the avatar gets an empty source and name, and the picture
 * directive is given the file instead. The ID number and the grade are left out when the person
 * has none.
 */
import { Component, booleanAttribute, computed, input } from '@angular/core';
import { StudentPictureDirective } from '#app/session/id-photo/student-picture-directive.ts';
import type { PersonMinimal } from '#domain/person/person-minimal.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { ToolsDashboardMessages } from './tools-dashboard-messages.ts';

/** A person's picture, name, role, ID number and grade, as the cards above their pages show them. */
@Component({
  selector: 'sl-tools-person',
  imports: [SlAvatarComponent, SlIconComponent, StudentPictureDirective],
  template: `
    @let shown = person();
    <sl-avatar
      borderless
      [slStudentPicture]="shown.filename"
      [role]="shown.role"
      [src]="shown.filename ? '' : shown.avatarUrl"
      [name]="shown.filename ? '' : name()"
    />
    <div>
      <h2>{{ name() }}</h2>
      <ul>
        <li>
          @if (shown.badgeIconUrl) {
            <img alt="" [src]="shown.badgeIconUrl" />
          }
          {{ shown.badgeRoleName }}
        </li>
        @if (shown.studentId && !hideIdNumber()) {
          <li><sl-icon iconName="sl-scanner" />{{ shown.studentId }}</li>
        }
        @if (shown.grade) {
          <li><sl-icon iconName="checkin-5" />{{ messages.GRADE(shown.grade) }}</li>
        }
      </ul>
    </div>
  `,
  styleUrl: './tools-person-component.css',
  host: { '[class.has-long-name]': 'name().length > 36' },
})
export class ToolsPersonComponent {
  readonly person = input.required<PersonMinimal>();
  /**
   * Hides the number even if the person has one; the bare attribute is enough to set it.
   */
  readonly hideIdNumber = input(false, { transform: booleanAttribute });

  protected readonly messages = ToolsDashboardMessages;
  /**
   * The host class for long names counts the space too: names of 18 and 18 letters make 37, which
   * is over the limit of 36.
   */
  protected readonly name = computed(() => `${this.person().firstName} ${this.person().lastName}`);
}
