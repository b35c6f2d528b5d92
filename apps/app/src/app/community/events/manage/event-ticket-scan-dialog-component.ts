import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, computed, inject, resource, signal } from '@angular/core';
import { type DialogAction, DialogFrameComponent } from '#ui/dialog';
import { FormCheckboxComponent } from '#ui/checkbox';
import { injectCallRunner } from '#ui/failure';
import { SlSpinnerComponent } from '#ui/spinner';
import type { CheckinResult } from '#app/school/checkin';
import { EventManageMessages } from './event-manage-messages.ts';
import { type CheckDirection, EventManagementService } from './event-management-service.ts';

export interface EventTicketScanDialogData {
  readonly eventContextHash: string;
  readonly eventReasonId: number;
  readonly direction: CheckDirection;
  readonly selectedPersonHashes?: readonly string[];
  /** A scanned ID, in place of people. */
  readonly studentId?: string;
  readonly scanAgainText?: string;
  /** Lets people in once more. */
  readonly bypassMultiCheck?: boolean;
}

/** True asks for the next scan. Undefined means that nobody was checked in or out. */
export type EventTicketScanDialogResult = CheckinResult | true;

/** Confirms a check-in or check-out at an event, with the ticket and the guests who come along. */
@Component({
  selector: 'sl-event-ticket-scan-dialog',
  imports: [DialogFrameComponent, FormCheckboxComponent, SlSpinnerComponent],
  template: `
    <sl-dialog-frame [heading]="heading()" [message]="message()" [actions]="actions()">
      @switch (state()) {
        @case ('loading') {
          <sl-spinner />
        }
        @case ('unknown-student') {
          <b>{{ data.studentId }}</b>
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
    loader: () => {
      const { eventContextHash, studentId, selectedPersonHashes = [] } = this.data;
      const ids = studentId ? [studentId] : [];
      return this.service.getEventTicketsForStudentId(eventContextHash, ids, [
        ...selectedPersonHashes,
      ]);
    },
  });
  protected readonly people = computed(() =>
    this.lookup.hasValue() ? this.lookup.value().person : [],
  );
  protected readonly requiresTicket = computed(
    () => this.lookup.hasValue() && this.lookup.value().requiresTicket,
  );
  protected readonly state = computed(() => {
    if (this.lookup.isLoading()) return 'loading';
    if (this.lookup.error()) return 'error';
    return this.people().length ? 'known-student' : 'unknown-student';
  });
  protected readonly isMissingTickets = computed(() => this.people().some(({ ticket }) => !ticket));
  protected readonly ticketCount = computed(
    () => this.people().filter(({ ticket }) => !!ticket).length + this.guestCount(),
  );
  protected readonly guestCount = computed(
    () => this.people().flatMap(({ ticket }) => ticket?.guests ?? []).length,
  );
  /** Those who can still come in, or go. */
  protected readonly guests = computed(() => {
    const isIn = this.data.direction === 'in';
    const guests = this.people()[0]?.ticket?.guests ?? [];
    return guests.filter(({ checkedIn, checkedOut }) =>
      isIn ? !checkedIn : checkedIn && !checkedOut,
    );
  });
  private readonly selectedGuests = signal<ReadonlySet<number>>(new Set());

  protected readonly heading = computed(() => {
    const { state } = this;
    if (state() === 'error') return this.messages.SCAN_ERROR;
    if (state() === 'unknown-student') return this.messages.UNKNOWN_PERSON;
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
    if (this.state() !== 'known-student') return [cancel, { label: scanAgainText, result: true }];
    const count = this.people().length + this.selectedGuests().size;
    const confirm = {
      label: this.messages.CHECK_PEOPLE(this.action, count),
      loading: this.calls.isRunning(),
      disabled: this.people().length === 1 && this.requiresTicket() && this.isMissingTickets(),
      run: () => void this.confirm(),
    };
    return [cancel, confirm];
  });

  protected isSelected(guestId: number): boolean {
    return this.selectedGuests().has(guestId);
  }

  protected toggleGuestSelected(guestId: number): void {
    const selected = new Set(this.selectedGuests());
    if (!selected.delete(guestId)) selected.add(guestId);
    this.selectedGuests.set(selected);
  }

  private async confirm(): Promise<void> {
    const { direction, eventReasonId, bypassMultiCheck } = this.data;
    const check = async () => {
      const result = await this.service.checkUsers(
        direction,
        eventReasonId,
        this.people().map(({ personHash }) => personHash),
        [...this.selectedGuests()],
        bypassMultiCheck,
      );
      this.layer.close(result);
    };
    await this.calls.run(check, { failed: this.messages.FAILED });
  }
}
