/*
 * Decides what a click on a request notification opens, from the pass in its metadata and the time
 * left. A pass without an end date leads to the hall-pass start page. Otherwise the user's own
 * pass gets the waiting dialog, a running request goes through the realtime handler, and an
 * expired one gets an error message. Each inject call runs before the first await on its path,
 * because the injection context is gone after it.
 */
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import type { NotificationHandler } from '#app/shared/notifications/notification-handlers.ts';
import { readMetadata } from '#app/shared/notifications/read-metadata.ts';
import { type HallPassNotice, hallPassUtils } from '#domain/hall-pass/hall-pass-notice.ts';
import { RealtimeEventType } from '#domain/notification/realtime-event-type.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { HallPassMessages, HallPassRequestMessages } from '../hall-pass-messages.ts';
import { HpmRoutes } from '../hpm-route-names.ts';
import { HallPassActionsService } from '../hall-pass-actions-service.ts';
import { HallPassRealtimeHandler } from './hall-pass-realtime-handler.ts';

/**
 * Opens the waiting dialog for the person who made the request, and the approval dialog for the
 * person who was asked.
 */
export const openRequestNotification: NotificationHandler = async notification => {
  const metadata = readMetadata<{ hallPass: HallPassNotice }>(notification);
  if (!metadata) return;
  const pass = metadata.hallPass;
  if (!pass?.endDateIsoString) {
    await inject(Router).navigate([HpmRoutes.ROOT]);
    return;
  }
  // An end date that cannot be parsed would make the seconds NaN, so nothing is opened.
  if (Number.isNaN(Date.parse(pass.endDateIsoString))) return;
  const { id: passId, passName, issuedTo, issuedBy, requestedBy } = pass;
  const seconds = hallPassUtils.secondsUntil(pass.endDateIsoString);

  // Tested before the time left, so the user's own pass gets the waiting dialog even with 0
  // seconds.
  if (hallPassUtils.isOwnHallPass(inject(AuthInfoService).authPersonHash(), pass)) {
    const requests = [{ passId, name: issuedTo.name }];
    const actions = inject(HallPassActionsService);
    await actions.showPendingCancellationDialog(requests, passName, issuedBy.name, seconds);
  } else if (seconds) {
    // Going through the handler puts this request in the same queue as those that arrive live, so
    // two dialogs don't compete. Passing the seconds on spares the handler from working them out
    // again from the end date.
    await inject(HallPassRealtimeHandler).handleEvent({
      type: RealtimeEventType.HALL_PASS_APPROVAL_REQUEST,
      payload: { hallPass: { ...pass, secondsToExpire: seconds } },
    });
  } else {
    // Reached with 0 seconds left. The requester's line is left out if the pass names no
    // requester.
    await inject(SystemAlertModalService).open({
      modalType: SystemAlertModalType.ERROR,
      heading: HallPassRequestMessages.HEADING.timedOut,
      detailedMessage: [
        [HallPassMessages.DETAIL_PASS, passName],
        ...(requestedBy ? [[HallPassMessages.DETAIL_REQUESTER, requestedBy.name] as const] : []),
        [HallPassMessages.DETAIL_STUDENT, issuedTo.name],
      ],
    });
  }
};
