/*
 * Lets students check in or out by scanning the code of a room or an activity. `start` asks for
 * the direction and hands over to `openScanner`, which reads the code and either checks in to a
 * flex activity at once or looks up the reason, tests it and asks for confirmation. The three
 * methods that send a request share `run`, which shows the loading state, reports errors and
 * restarts the check-in streams after success.
 */
import { Service, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { BarcodeScanner } from '#app/core/barcode-scanner/barcode-scanner.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { CHECKINS_CHANGED, CheckinService } from '#app/school/checkin/checkin-service.ts';
import {
  readCheckinReasonQrCode,
  readFlexTimeActivityQrCode,
} from '#app/shared/qr-code/qr-code-payload.ts';
import type { CheckinReason } from '#generated/checkin';
import { CheckinManager } from '#generated/services/checkin_manager';
import {
  SystemAlertCloseEventType,
  SystemAlertModalHangTime,
  SystemAlertModalType,
} from '#ui/alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { failureReason } from '#ui/failure/failure-reason.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import {
  type CheckDirection,
  SelfCheckinMessages as Messages,
} from './self-checkin/self-checkin-messages.ts';
import {
  type StCheckinData,
  StCheckinModalComponent,
} from './self-checkin/st-checkin-modal-component.ts';

const { CONFIRM, SECONDARY_CONFIRM } = SystemAlertCloseEventType;

/** Students check themselves in or out by scanning a printed code. Every failure ends in a dialog. */
@Service()
export class SelfCheckinService {
  private readonly alerts = inject(SystemAlertModalService);
  private readonly checkins = inject(CheckinService);
  private readonly client = grpcClient(CheckinManager);
  private readonly failures = inject(FailureService);
  private readonly overlays = inject(ModalOverlayService);
  private readonly root = inject(RootService);
  private readonly scanner = inject(BarcodeScanner);
  private readonly streams = inject(StreamManager);

  /**
   * True only while the question is open. It is reset before the scan starts, so it does not guard
   * the scanning.
   */
  private isAsking = false;

  /** Asks whether to check in or out, and scans the code. */
  async start(): Promise<void> {
    // The question loads slowly on poor networks, so people may press twice.
    if (this.isAsking) return;
    this.isAsking = true;
    // `finally` resets the flag also if the dialog fails to open; otherwise each later press would
    // be ignored.
    const answer = await this.askDirection().finally(() => (this.isAsking = false));
    // Closing the question in another way gives a different type or `undefined`, and nothing is
    // scanned.
    if (answer !== CONFIRM && answer !== SECONDARY_CONFIRM) return;
    await this.openScanner(answer === SECONDARY_CONFIRM).catch((error: unknown) =>
      this.tellError(error),
    );
  }

  /**
   * The confirm button means checking in and the secondary one checking out; `start` relies on
   * this mapping.
   */
  private async askDirection(): Promise<SystemAlertCloseEventType | undefined> {
    const { closed } = await this.alerts.open({
      icon: 'sl-checkin-menu-o',
      iconColor: 'check-in',
      heading: Messages.SELF_CHECKIN,
      message: Messages.CHOICE,
      closeBtn: '',
      secondaryConfirmActionBtn: Messages.SELF_CHECKOUT,
      confirmActionBtn: Messages.SELF_CHECKIN,
    });
    // `firstValueFrom` rejects if the stream completes without a value, hence the default.
    return (await firstValueFrom(closed, { defaultValue: undefined }))?.type;
  }

  /** Rejects only if the scanner fails. The code of a flex activity always checks in. */
  async openScanner(isCheckingOut: boolean, useQrCode = true): Promise<void> {
    const { cancelled, text } = await this.scanner.scan([useQrCode ? 'qrcode' : 'barcode']);
    // Tried first because an activity needs neither a reason nor a confirmation. Any other text
    // gives `undefined` and continues below as the code of a reason.
    const activityId = readActivityId(text);
    if (activityId) {
      await this.selfCheckinFlexTime(activityId);
      return;
    }
    // Leaving the camera is not an error, so it ends without a dialog.
    if (cancelled || !text) return;
    let reason: CheckinReason;
    // Covers both an unreadable code and a failed lookup. Handling them here also informs callers
    // that use `openScanner` without `start`.
    try {
      reason = await this.checkins.getReason(readCheckinReasonQrCode(text).reasonId);
    } catch (error) {
      await this.tellError(error);
      return;
    }
    const { active, allowCheckout, name } = reason;
    // The reason is tested before the confirmation, so nobody is asked to confirm something that
    // cannot happen. An inactive reason that also forbids check outs gives only the first message.
    if (!active) await this.showError(Messages.INACTIVE(name));
    else if (isCheckingOut && !allowCheckout) await this.showError(Messages.NO_CHECKOUT(name));
    else if (await this.confirm({ reason, isCheckingOut })) {
      await (isCheckingOut ? this.selfCheckOut(reason.id) : this.selfCheck(reason.id));
    }
  }

  /**
   * Passes no direction to `run`, so success brings no dialog.
   */
  async selfCheck(checkinReasonId: number): Promise<void> {
    await this.run(() => this.client.selfCheckIn({ checkinReasonId, bypassCode: true }));
  }

  async selfCheckOut(checkinReasonId: number): Promise<void> {
    await this.run(() => this.client.selfCheckOut({ checkinReasonId }), 'out');
  }

  async selfCheckinFlexTime(flexTimeActivityId: number): Promise<void> {
    await this.run(() => this.client.selfCheckIn({ flexTimeActivityId }), 'in');
  }

  /**
   * Only an explicit submit counts as yes; closing the modal in another way, or without a value,
   * gives false.
   */
  private async confirm(data: StCheckinData): Promise<boolean> {
    const { afterClosed } = this.overlays.open(StCheckinModalComponent, { data });
    const answer = await firstValueFrom(afterClosed, { defaultValue: undefined });
    return answer?.type === ModalOverlayActionType.SUBMIT;
  }

  /**
   * A request can fail in two ways: the response carries an `errorMessage`, or the promise
   * rejects. Both end in an error dialog, and this method then resolves, so callers cannot tell
   * failure from success by awaiting it.
   */
  private async run(
    send: () => Promise<{ readonly errorMessage: string }>,
    success?: CheckDirection,
  ): Promise<void> {
    // `send` is called inside the `try`, so an error thrown before it returns a promise is handled
    // as well.
    try {
      const { errorMessage } = await this.root.addLoadingPromise(send());
      if (errorMessage) {
        await this.showError(errorMessage);
        return;
      }
      // Not awaited, so the success dialog does not wait for the streams. A refused request
      // returns earlier and restarts nothing.
      void this.streams.restartStreams(CHECKINS_CHANGED);
      if (!success) return;
      await this.alerts.open({
        modalType: SystemAlertModalType.SUCCESS,
        heading: Messages.SUCCESS_TITLE,
        message: Messages.SUCCESS(success),
        hangTime: SystemAlertModalHangTime.SHORT,
      });
    } catch (error) {
      await this.tellError(error);
    }
  }

  /**
   * Reports the error first, then prefers the text from `failureReason` to the error's own
   * message. `||` also replaces an empty text with the general message, for example if something
   * other than an `Error` was thrown without a known reason.
   */
  private async tellError(error: unknown): Promise<void> {
    this.failures.report(error);
    const said = failureReason(error) ?? (error instanceof Error ? error.message : '');
    await this.showError(said || Messages.UNKNOWN_ERROR);
  }

  private async showError(message: string): Promise<void> {
    await this.alerts.open({
      modalType: SystemAlertModalType.ERROR,
      heading: Messages.ERROR_TITLE,
      message,
      hangTime: SystemAlertModalHangTime.LONG,
    });
  }
}

/** Returns the ID from the QR code of an activity, or undefined for any other code. */
function readActivityId(text: string): number | undefined {
  // Failing to parse is the normal case for the code of a reason, so the error is dropped. An ID
  // that is not a number becomes NaN, which `openScanner` treats like no ID.
  try {
    return Number(readFlexTimeActivityQrCode(text).id);
  } catch {
    return undefined;
  }
}
