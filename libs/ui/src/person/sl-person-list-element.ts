/*
 * Shows one person as a row: the avatar, then the name with its badge, then projected content if
 * asked for. The `person` input feeds both child components, and the two flags only affect the
 * layout.
 */
import { Component, booleanAttribute, input } from '@angular/core';
import { SlAvatarComponent } from '../avatar/sl-avatar-component.ts';
import { type DisplayedPerson, SlPersonMinimalComponent } from './sl-person-minimal-component.ts';

/** A row in a list of people. Projected content stands at its end. */
@Component({
  selector: 'sl-person-list-element',
  imports: [SlAvatarComponent, SlPersonMinimalComponent],
  template: `
    <sl-avatar
      [src]="person().profileImageUrl"
      [name]="person().displayName"
      [color]="person().badgeIconColor"
      [personHash]="person().personHash"
    />
    <sl-person-minimal [class.no-wrap]="noWrap()" [person]="person()" />
    @if (showContent()) {
      <div><ng-content /></div>
    }
  `,
  styleUrl: './sl-person-list-element.css',
  host: { '[class.sl-show-content]': 'showContent()' },
})
export class SlPersonListElement {
  /**
   * Adds the fields that only the avatar needs. They are optional, like those of
   * `DisplayedPerson`.
   */
  readonly person = input.required<
    DisplayedPerson & {
      readonly profileImageUrl?: string;
      readonly badgeIconColor?: string;
      readonly personHash?: string;
    }
  >();
  /**
   * Also sets a class on the host, so that the styles can follow. While false, projected content
   * isn't displayed.
   */
  readonly showContent = input(false, { transform: booleanAttribute });
  readonly noWrap = input(false, { transform: booleanAttribute });
}
