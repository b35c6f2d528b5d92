import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import type { PersonView } from '#generated/person';
import { DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { EventManageMessages } from './event-manage-messages.ts';

/** The guests on a person's ticket. */
@Component({
  selector: 'sl-event-guest-list-dialog',
  imports: [DialogFrameComponent],
  template: `
    <sl-dialog-frame [heading]="messages.GUESTS_OF(eventPerson.displayName)">
      @for (guest of eventPerson.guests; track $index) {
        <p>{{ guest.name }}</p>
      } @empty {
        <p>{{ messages.NO_GUESTS }}</p>
      }
    </sl-dialog-frame>
  `,
})
export class EventGuestListDialogComponent {
  protected readonly eventPerson = inject<{ eventPerson: PersonView }>(DIALOG_DATA).eventPerson;
  protected readonly messages = EventManageMessages;
}
