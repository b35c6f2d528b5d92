/*
 * Looks up the chosen people with their tickets and guests, and checks them in or out once the
 * user confirms. Everything on screen is computed from the dialog data, the lookup and the
 * selected guests. The state decides between a spinner, an unknown ID, an error and the
 * confirmation. The dialog closes with the result of the check, or with true when the user wants
 * another scan, and the opener has to handle both.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, computed, inject, linkedSignal, resource } from '@angular/core';
import { type DialogAction, DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import type { CheckinResult } from '#app/school/checkin/checkin-service.ts';
import { EventManageMessages } from './event-manage-messages.ts';
import { type CheckDirection, EventManagementService } from './event-management-service.ts';

/**
 * If unknownStudentId is set, nothing is looked up and the person hashes aren't used. Otherwise
 * the hashes say who is checked.
 */
export interface EventTicketScanDialogData {
  readonly eventContextHash: string;
  readonly eventReasonId: number;
  readonly direction: CheckDirection;
  readonly selectedPersonHashes: readonly string[];
  /** Set if a scanned ID belongs to nobody. */
  readonly unknownStudentId?: string;
  /** Defaults to "Scan Again". */
  readonly scanAgainText?: string;
  /** Allows people to enter again. */
  readonly bypassMultiCheck?: boolean;
}

/** True requests another scan. Undefined means that nobody was checked in or out. */
export type EventTicketScanDialogResult = CheckinResult | true;

/** Confirms a check-in or check-out at an event, with the ticket and the guests who come along. */
@Component({
  selector: 'sl-event-ticket-scan-dialog',
  imports: [DialogFrameComponent, FormCheckboxComponent, SlSpinnerComponent, SlTagComponent],
  template: `
    <sl-dialog-frame [heading]="heading()" [message]="message()" [actions]="actions()">
      @switch (state()) {
        @case ('loading') {
          <sl-spinner />
        }
        @case ('unknown-student') {
          <b>{{ data.unknownStudentId }}</b>
        }
        @case ('known-student') {
          @if (requiresTicket()) {
            <p class="ticket" [class.missing]="isMissingTickets()">
              {{ isMissingTickets() ? messages.MISSING_TICKETS : messages.TICKET }}
            </p>
          }
          @if (people().length > 1) {
            <ul>
              <li>{{ messages.PEOPLE(people().length) }}</li>
              <li>{{ messages.GUESTS(guestCount()) }}</li>
              <li>{{ messages.ALL_TICKETS(ticketCount()) }}</li>
            </ul>
          } @else {
            @if (attended(); as text) {
              <sl-tag>{{ text }}</sl-tag>
            }
            @for (guest of guests(); track guest.guestId) {
              <sl-form-checkbox
                [checked]="isSelected(guest.guestId)"
                (checkedChange)="toggleGuestSelected(guest.guestId)"
                >{{ guest.guestName }}</sl-form-checkbox
              >
            }
          }
        }
      }
    </sl-dialog-frame>
  `,
  styles: `
    .ticket {
      font: var(--sl-type-label-md);
      color: var(--sl-tag-green);
    }
    .ticket.missing {
      color: var(--sl-tag-red);
    }
    sl-form-checkbox {
      display: block;
      margin-top: 0.75rem;
    }
  `,
})
export class EventTicketScanDialogComponent {
  private readonly calls = injectCallRunner();
  private readonly layer = inject<DialogRef<EventTicketScanDialogResult>>(DialogRef);
  private readonly service = inject(EventManagementService);

  protected readonly data = inject<EventTicketScanDialogData>(DIALOG_DATA);
  protected readonly messages = EventManageMessages;
  private readonly action =
    this.data.direction === 'in' ? EventManageMessages.CHECK_IN : EventManageMessages.CHECK_OUT;
  private readonly lookup = resource({
    // Undefined parameters keep the resource idle, so an unknown ID causes no request.
    params: () => (this.data.unknownStudentId ? undefined : this.data),
    loader: ({ params: { eventContextHash, selectedPersonHashes } }) =>
      this.service.getEventTicketsForStudentId(eventContextHash, [], [...selectedPersonHashes]),
  });
  /**
   * Reading the value of a failed resource throws, so hasValue comes first. After a failure there
   * are no people, and the state becomes 'error'.
   */
  private readonly found = computed(() =>
    this.lookup.hasValue() ? this.lookup.value() : undefined,
  );
  protected readonly people = computed(() => this.found()?.person ?? []);
  protected readonly requiresTicket = computed(() => !!this.found()?.requiresTicket);
  /**
   * The unknown ID is tested first, because no lookup runs for it and the empty list of people
   * would count as an error. A failed lookup, an empty answer and a person without a hash or a
   * name all end in 'error'.
   */
  protected readonly state = computed(() => {
    if (this.data.unknownStudentId) return 'unknown-student';
    if (this.lookup.isLoading()) return 'loading';
    // People are identified by their names, so everybody needs one.
    const isComplete = this.people().every(one => one.personHash && one.displayName);
    return this.people().length && isComplete ? 'known-student' : 'error';
  });
  protected readonly isMissingTickets = computed(() => this.people().some(({ ticket }) => !ticket));
  /**
   * Each guest counts as one ticket. Two people with tickets, who bring one and two guests, and a
   * third person without a ticket give 2 + 3 = 5.
   */
  protected readonly ticketCount = computed(
    () => this.people().filter(({ ticket }) => !!ticket).length + this.guestCount(),
  );
  protected readonly guestCount = computed(
    () => this.people().flatMap(({ ticket }) => ticket?.guests ?? []).length,
  );
  /** The guests who can still come in or leave. */
  protected readonly guests = computed(() => {
    // A guest who came and left again is in neither list: checkedIn rules out entering, and
    // checkedOut rules out leaving.
    const isIn = this.data.direction === 'in';
    const guests = this.people().flatMap(({ ticket }) => ticket?.guests ?? []);
    return guests.filter(({ checkedIn, checkedOut }) =>
      isIn ? !checkedIn : checkedIn && !checkedOut,
    );
  });
  /**
   * If there are several people, all of their guests are selected. On leaving, all guests are
   * selected.
   */
  private readonly selectedGuests = linkedSignal((): ReadonlySet<number> => {
    // The user's changes last until the people or guests change, and then the selection starts
    // over. One person who enters starts with no guests selected. With several people the template
    // shows no checkboxes, so the selection stays complete.
    const isTogether = this.people().length > 1 || this.data.direction === 'out';
    return new Set(isTogether ? this.guests().map(({ guestId }) => guestId) : []);
  });
  /** A notice for people who have already been at the event. */
  protected readonly attended = computed(() => {
    // Looks only at the first person, because the template shows this notice only when there is a
    // single one.
    const [person] = this.people();
    if (!person?.checkedIn) return undefined;
    return person.checkedOut ? this.messages.CHECKED_OUT : this.messages.CHECKED_IN;
  });
  /**
   * The people whose status the confirmation changes. Those who have left can return if a manager
   * allows it.
   */
  private readonly updatable = computed(() =>
    this.people().filter(({ checkedIn, checkedOut }) => {
      // Entering needs people who aren't inside, and leaving needs those who are. Someone who came
      // and left isn't inside, so they count for 'in' and not for 'out'.
      const isInside = !!checkedIn && !checkedOut;
      return isInside === (this.data.direction === 'out');
    }),
  );

  protected readonly heading = computed(() => {
    const { state } = this;
    if (state() === 'error') return this.messages.SCAN_ERROR;
    if (state() === 'unknown-student') return this.messages.UNKNOWN_PERSON;
    // One person is shown by name, and several by the action. While the lookup runs there are no
    // people, so the heading is undefined.
    const [first, ...others] = this.people();
    return others.length ? this.action : first?.displayName;
  });
  protected readonly message = computed(() =>
    this.state() === 'known-student' ? this.messages.CONFIRM[this.data.direction] : undefined,
  );
  protected readonly actions = computed((): DialogAction<EventTicketScanDialogResult>[] => {
    if (this.state() === 'loading') return [];
    const { scanAgainText = this.messages.SCAN_AGAIN } = this.data;
    const cancel = { label: this.messages.CANCEL, variant: 'text' } as const;
    if (this.state() !== 'known-student') {
      return [cancel, { label: scanAgainText, result: true, isDefault: true }];
    }
    // The number on the button. Three people at the entrance, one of them already inside, with two
    // selected guests give 2 + 2 = 4.
    const count = this.updatable().length + this.selectedGuests().size;
    // A missing ticket matters only on entering, and it disables the button only for a single
    // person. In a group the button stays enabled as long as the count isn't zero.
    const lacksTicket =
      this.data.direction === 'in' && this.requiresTicket() && this.isMissingTickets();
    const confirm = {
      label: this.messages.CHECK_PEOPLE(this.action, count),
      loading: this.calls.isRunning(),
      disabled: !count || (this.people().length === 1 && lacksTicket),
      run: () => void this.confirm(),
    };
    return [cancel, confirm];
  });

  protected isSelected(guestId: number): boolean {
    return this.selectedGuests().has(guestId);
  }

  protected toggleGuestSelected(guestId: number): void {
    // Works on a copy, because a signal that is set to the same object doesn't notify its readers.
    // The delete call returns false if the guest wasn't selected, and then the guest is added.
    const selected = new Set(this.selectedGuests());
    if (!selected.delete(guestId)) selected.add(guestId);
    this.selectedGuests.set(selected);
  }

  private async confirm(): Promise<void> {
    const { direction, eventReasonId, bypassMultiCheck } = this.data;
    const check = async () => {
      // Sends everyone in the dialog, including people whom the count on the button leaves out.
      // Refusals come back in the result.
      const result = await this.service.checkUsers(
        direction,
        eventReasonId,
        this.people().map(({ personHash }) => personHash),
        [...this.selectedGuests()],
        bypassMultiCheck,
      );
      // A failed call doesn't get here, so the dialog stays open and the user can confirm again.
      this.layer.close(result);
    };
    await this.calls.run(check, { failed: this.messages.FAILED });
  }
}
