import { Service, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { FailureMessages } from '#ui/failure/failure-messages.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import type { CheckinResult } from '#app/school/checkin/checkin-service.ts';
import {
  EventTicketScanDialogComponent,
  type EventTicketScanDialogData,
  type EventTicketScanDialogResult,
} from './event-ticket-scan-dialog-component.ts';

@Service()
export class EventTicketScanDialogService {
  private readonly host = inject(OverlayHost);

  /** Resolves to undefined if the user closed the dialog without an answer. */
  open(data: EventTicketScanDialogData): Promise<EventTicketScanDialogResult | undefined> {
    const dialog = this.host.openDialog<EventTicketScanDialogResult>(
      EventTicketScanDialogComponent,
      { data },
    );
    return firstValueFrom(dialog.closed, { defaultValue: undefined });
  }

  /**
   * For people who were chosen from a list. The dialog offers to try again instead of another scan.
   */
  async openForChosen(data: EventTicketScanDialogData): Promise<CheckinResult | undefined> {
    const result = await this.open({ ...data, scanAgainText: FailureMessages.TRY_AGAIN });
    return result === true ? this.openForChosen(data) : result;
  }
}
