import { Component, computed, input } from '@angular/core';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { EventManageMessages } from './event-manage-messages.ts';
import { injectEventTitle } from './inject-event-title.ts';

/** Who may manage the event beside its author. */
@Component({
  selector: 'sl-event-manager-people',
  imports: [MembershipListTableComponent, SlOverlayPrimaryComponent],
  template: `
    <sl-overlay-primary
      size="small"
      [overlayTitle]="messages.MANAGERS"
      [overlaySubtitle]="eventTitle()"
    >
      <sl-membership-list-table hideHeader autoCreate useDefaultListName [lists]="lists()" />
    </sl-overlay-primary>
  `,
})
export default class EventManagerPeopleComponent {
  /** The event's context hash, from the route. */
  readonly hash = input.required<string>();

  protected readonly messages = EventManageMessages;
  protected readonly eventTitle = injectEventTitle(this.hash);
  protected readonly lists = computed(() => [
    { contextHash: this.hash(), type: MembershipListType.CONTENT_MANAGER },
  ]);
}
