/*
 * Shows a name and, if there is an image for it, the badge, whose role name serves as alternative
 * text and hint. An archived person is marked by a class on the host.
 */
import { Component, computed, input } from '@angular/core';
import type { PersonViewMinimal } from '#generated/person';

export type DisplayedPerson = Partial<
  Pick<
    PersonViewMinimal,
    'displayName' | 'firstName' | 'lastName' | 'archived' | 'badgeIconUrl' | 'badgeRoleName'
  >
>;

/** A person's name, with the badge of their role. */
@Component({
  selector: 'sl-person-minimal',
  template: `
    <span class="display-name">{{ displayName() }}</span>
    @if (person().badgeIconUrl; as badge) {
      <img [src]="badge" [alt]="person().badgeRoleName" [attr.data-hint]="person().badgeRoleName" />
    }
  `,
  styleUrl: './sl-person-minimal-component.css',
  host: { '[class]': '`archived-${!!person().archived}`' },
})
export class SlPersonMinimalComponent {
  readonly person = input.required<DisplayedPerson>();

  /**
   * An empty display name counts as missing: '' with 'Theo' and 'Lindqvist' gives 'Theo
   * Lindqvist'. The defaults keep the word "undefined" out of the text.
   */
  protected readonly displayName = computed(() => {
    const { displayName, firstName = '', lastName = '' } = this.person();
    return [displayName, `${firstName} ${lastName}`].find(Boolean);
  });
}
