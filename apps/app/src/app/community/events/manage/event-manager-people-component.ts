/*
 * Puts the shared membership list table into an overlay for one event. The hash that the route
 * sets picks the list, and the base class supplies the title and the way back to the event.
 */
import { Component, computed } from '@angular/core';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { EventOverlayPage } from './event-overlay-page.ts';

/** The people who may manage the event, in addition to its author. */
@Component({
  selector: 'sl-event-manager-people',
  imports: [MembershipListTableComponent, SlOverlayPrimaryComponent],
  template: `
    <sl-overlay-primary
      size="small"
      [overlayTitle]="messages.MANAGERS"
      [overlaySubtitle]="eventTitle()"
      [backText]="eventTitle() || messages.BACK"
      (back)="leave()"
    >
      <sl-membership-list-table hideHeader autoCreate useDefaultListName [lists]="lists()" />
    </sl-overlay-primary>
  `,
})
export default class EventManagerPeopleComponent extends EventOverlayPage {
  /**
   * Computed, so the table gets a new entry when the route sets another hash. The hash and the
   * type together select the list.
   */
  protected readonly lists = computed(() => [
    { contextHash: this.hash(), type: MembershipListType.CONTENT_MANAGER },
  ]);
}
