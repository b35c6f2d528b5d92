import { Injector, Service, inject } from '@angular/core';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { sessionSignal } from '#app/session/session-key.ts';
import {
  type RealtimeEvent,
  RealtimeEventsService,
} from '#app/session/realtime-events/realtime-events-service.ts';
import { KioskPermissionsService } from '#app/shared/kiosk-setup/kiosk-permissions-service.ts';
import { NOTIFICATION_LIST } from '#app/shared/notifications/notification-names.ts';
import { NotificationsFacade } from '#app/shared/notifications/notifications-facade.ts';
import { readMetadata } from '#app/shared/notifications/read-metadata.ts';
import { correctedTime } from '#domain/date/corrected-time.ts';
import { type HallPassNotice, hallPassUtils } from '#domain/hall-pass/hall-pass-notice.ts';
import { RealtimeEventType } from '#domain/notification/realtime-event-type.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { SECOND } from '#ui/time/inject-now.ts';
import { HallPassRequestMessages } from '../hall-pass-messages.ts';
import { HALL_PASSES_CHANGED } from '../hall-passes-changed.ts';
import { ANSWER_EVENTS, noticeOf, outcomeOf } from './request-outcome.ts';

const { HALL_PASS_APPROVAL_REQUEST, HALL_PASS_ENDED } = RealtimeEventType;
const DIALOG_EVENTS: RealtimeEventType[] = [HALL_PASS_APPROVAL_REQUEST, ...ANSWER_EVENTS];
const EVENTS = Object.values(RealtimeEventType).filter(type => type.startsWith('HALL_PASS_'));
/**
 * In seconds, for a request that seems to have expired. It may have arrived late, or the device's clock
 * is wrong. Without a time limit, its dialog could hold up the next requests forever.
 */
const USUAL_TIME_LEFT = 120;

/**
 * Opens the approval dialog for a new request, and closes it if the request is answered elsewhere.
 */
@Service()
export class HallPassRealtimeHandler {
  private readonly auth = inject(AuthInfoService);
  private readonly events = inject(RealtimeEventsService);
  private readonly failures = inject(FailureService);
  private readonly injector = inject(Injector);
  private readonly kiosk = inject(KioskPermissionsService);
  private readonly notifications = inject(NotificationsFacade);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly streams = inject(StreamManager);

  /**
   * Shows one request at a time. Otherwise a new dialog could appear just before a press that was
   * meant for another.
   */
  private queue = Promise.resolve();
  private readonly queuedPassIds = sessionSignal(() => new Set<number>());
  private readonly settledPassIds = sessionSignal(() => new Set<number | undefined>());

  startup(): void {
    this.events.observe(EVENTS).subscribe(event => {
      void this.streams.restartStreams(HALL_PASSES_CHANGED);
      const isAnswer = ANSWER_EVENTS.some(type => type === event.type);
      // An answer removes the request from the list, and a cancelled pass its approval, often without a
      // notification of their own.
      if (isAnswer || event.type === HALL_PASS_ENDED) {
        void this.streams.restartStreams(NOTIFICATION_LIST);
        this.settledPassIds().add(noticeOf(event)?.id);
      }
      if (isAnswer) this.settleRequest(event);
      // Events that arrive together, as after a sleep, may be in the wrong order.
      else if (this.settledPassIds().has(noticeOf(event)?.id)) return;
      if (!this.kiosk.isUserInKioskMode()) this.handleEvent(event).catch(this.failures.report);
    });
  }

  /** Removes the dot for an answered request. One that nobody has answered keeps it. */
  private settleRequest(event: RealtimeEvent): void {
    if (outcomeOf(event) === 'timedOut') return;
    const passId = noticeOf(event)?.id;
    const request = this.notifications
      .entries()
      .find(
        ({ notificationType, message }) =>
          notificationType === HALL_PASS_APPROVAL_REQUEST &&
          readMetadata<{ hallPass: HallPassNotice }>(message)?.hallPass?.id === passId,
      );
    if (request) this.notifications.markAsRead(request.message);
  }

  async handleEvent(event: RealtimeEvent): Promise<void> {
    const notice = noticeOf(event);
    if (!notice || !DIALOG_EVENTS.includes(event.type)) return;
    const { id: passId, passName, issuedTo, requestedBy } = notice;
    const isRequest = event.type === HALL_PASS_APPROVAL_REQUEST;
    // Before the import, because events that wait for the same code continue in any order.
    if (isRequest) this.queuedPassIds().add(passId);
    else this.queuedPassIds().delete(passId);
    // Loaded on demand, because this handler runs on every page and rarely shows a dialog.
    const { HallPassActionsService } = await import('../hall-pass-actions-service.ts');
    const actions = this.injector.get(HallPassActionsService);

    if (isRequest) {
      const {
        note,
        endDateIsoString,
        secondsToExpire = hallPassUtils.secondsUntil(endDateIsoString, correctedTime()),
      } = notice;
      const deadline = new Date(Date.now() + (secondsToExpire || USUAL_TIME_LEFT) * SECOND);
      const ask = async () => {
        const seconds = hallPassUtils.secondsUntil(deadline);
        if (!this.queuedPassIds().delete(passId) || seconds === 0) return;
        await actions.askForApproval({
          passId,
          passName,
          studentName: issuedTo.name,
          requesterName: hallPassUtils.isRequestedOnBehalf(notice) ? requestedBy?.name : undefined,
          note,
          seconds,
          isUnasked: true,
        });
      };
      this.queue = this.queue.then(ask).catch(this.failures.report);
      return;
    }

    const outcome = outcomeOf(event);
    if (await actions.closeApprovalDialog(passId)) {
      // The question about the next student may already have taken the place of this one.
      const heading = HallPassRequestMessages.HEADING[outcome];
      this.snackBar.default(`${heading}: ${issuedTo.name}`);
    } else if (requestedBy?.hash === this.auth.authPersonHash() && !actions.isAwaiting(passId)) {
      const note = notice.noteToRequester ?? '';
      await actions.showAnswers([{ passId, name: issuedTo.name, outcome, note }], passName);
    }
  }
}
