import { Component, computed, inject, signal } from '@angular/core';
import { EventStatus } from '#domain/event/event-status.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlPersonListElement } from '#ui/person/sl-person-list-element.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { eventTimeText } from '#app/community/event-data/event-date-format.ts';
import { EventManageMessages as messages } from './event-manage-messages.ts';
import { EventManagementService } from './event-management-service.ts';
import { EventOverlayPage } from './event-overlay-page.ts';

const OPTIONS = [
  { value: EventStatus.GOING, label: messages.ARE_GOING },
  { value: EventStatus.CHECKED_IN, label: messages.FILTER_CHECKED_IN },
  { value: EventStatus.CHECKED_OUT, label: messages.FILTER_CHECKED_OUT },
  { value: EventStatus.INTERESTED, label: messages.INTERESTED },
  { value: EventStatus.NOT_GOING, label: messages.NOT_GOING },
];

/**
 * The people who have responded. Only people who manage the event receive the times and the guests.
 */
@Component({
  selector: 'sl-event-going-people',
  imports: [
    FormSelectComponent,
    SlEmptyStateComponent,
    SlOverlayPrimaryComponent,
    SlPersonListElement,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
  ],
  template: `
    <sl-overlay-primary
      size="small"
      [overlayTitle]="messages.RESPONDED"
      [overlaySubtitle]="eventTitle()"
      [backText]="messages.BACK"
      (back)="leave()"
    >
      <sl-form-select
        condensed
        [floatingLabel]="false"
        [ariaLabel]="messages.STATUS"
        [options]="options"
        [(value)]="eventStatusFilter"
      />
      <sl-stream-scroller
        rpcStream="streamEventGoingPeople"
        rpcControl="streamEventGoingPeopleControl"
        [service]="client"
        [filter]="filter()"
      >
        <ng-template let-person [slStreamItem]="client.streamEventGoingPeople">
          <sl-person-list-element showContent [person]="person">
            @if (person.checkedInTime) {
              {{ displayTime(person.checkedInTime) }}
            }
            @if (person.checkedOutTime) {
              – {{ displayTime(person.checkedOutTime) }}
            }
          </sl-person-list-element>
          @for (guest of person.guests; track $index) {
            <p>
              {{ messages.GUEST }} {{ guest.name }}
              @if (guest.checkedInTime) {
                {{ displayTime(guest.checkedInTime) }}
              }
              @if (guest.checkedOutTime) {
                – {{ displayTime(guest.checkedOutTime) }}
              }
            </p>
          }
        </ng-template>
        <sl-empty-state sl-stream-empty [title]="messages.NOBODY" />
      </sl-stream-scroller>
    </sl-overlay-primary>
  `,
  styles: `
    sl-stream-scroller {
      --feed-item-margin-vert: 0;
    }
    sl-form-select {
      display: block;
      margin-bottom: 1rem;
    }
    p {
      margin-left: 3.5rem;
      color: var(--sl-text-muted);
    }
  `,
})
export default class EventGoingPeopleComponent extends EventOverlayPage {
  protected readonly client = inject(EventManagementService).feedEventManager;

  protected readonly options = OPTIONS;
  protected readonly displayTime = eventTimeText;
  protected readonly eventStatusFilter = signal<EventStatus>(EventStatus.GOING);
  protected readonly filter = computed(() => ({
    contextHash: this.hash(),
    status: this.eventStatusFilter(),
  }));
}
