/*
 * Shows a group's name, its owner and its description, or a replacement text if the description is
 * empty. Name and description need only the group, while the owner is looked up in the details, so
 * the card is usable before these arrive.
 */
import { Component, computed, input } from '@angular/core';
import { type GroupDetailsRecord, type GroupRecord, ownerOf } from '#domain/group/group-record.ts';
import { SlPersonListElement } from '#ui/person/sl-person-list-element.ts';
import { UgcLinksContentDirective } from '#app/community/link-previews/components/ugc-links-content-directive.ts';
import { GroupPageMessages } from '../groups-messages.ts';

/** The description of a group and its owner. */
@Component({
  selector: 'sl-group-about',
  imports: [SlPersonListElement, UgcLinksContentDirective],
  template: `
    <h2>{{ messages.ABOUT(group().name) }}</h2>
    @if (groupOwner(); as owner) {
      <sl-person-list-element class="no-border" [person]="owner" />
    }
    @if (group().description) {
      <div [ugcLinksContent]="group().description"></div>
    } @else {
      <p>{{ messages.NO_DESCRIPTION }}</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 0.75rem;
      padding: 1.25rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
      overflow-wrap: anywhere;
    }
    h2,
    p {
      margin: 0;
    }
    h2 {
      font: var(--sl-type-header-sm);
    }
    p {
      color: var(--sl-text-muted);
    }
    sl-person-list-element {
      padding-inline: 0;
    }
  `,
})
export class GroupAboutComponent {
  readonly group = input.required<GroupRecord>();
  /**
   * Optional because the details are loaded separately from the group and that load can fail.
   */
  readonly groupDetails = input<GroupDetailsRecord>();

  protected readonly messages = GroupPageMessages;
  protected readonly groupOwner = computed(() => ownerOf(this.groupDetails()));
}
