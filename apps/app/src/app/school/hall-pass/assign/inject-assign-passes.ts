/*
 * Creates the passes for a payload and a list of people, then looks for those that still lack an
 * approval. If there are none, the result returns at once. Otherwise a dialog shows the pending
 * requests, and the result follows when that dialog is done.
 */
import { inject } from '@angular/core';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { requestTimeoutSeconds } from '#domain/hall-pass/hall-pass-rules.ts';
import { HallPassCreateDialogService } from '../hall-pass-create-dialog-service.ts';
import { HallPassActionsService } from '../hall-pass-actions-service.ts';
import type { HallPassAssignPayload } from './hall-pass-selector.ts';

/** Returns a function that creates passes. If they need approval, it waits for the answers. */
export function injectAssignPasses(by: 'student' | 'staff') {
  const actions = inject(HallPassActionsService);
  const creator = inject(HallPassCreateDialogService);
  const sorla = inject(SorlaFacade);

  return async (payload: HallPassAssignPayload, personHashes: readonly string[]) => {
    const { typeId, typeName, duration, startDate, note } = payload;
    const created = await creator.createHallPass({
      isSelfGranted: by === 'student',
      typeId,
      personHashes,
      duration,
      startDate: startDate ? new Date(startDate) : undefined,
      teacherHash: payload.teacherAssignedHash,
      note,
    });
    const requests = created.passes
      .map(({ hallPass }) => hallPass!)
      .filter(({ approvalDate }) => !approvalDate)
      .map(pass => ({ passId: pass.id, name: pass.recipientPersonView?.displayName ?? '' }));
    // A single pass without approval is enough to make the whole call a request.
    if (!requests.length) return { done: created.personHashes, wasRequest: false };

    const seconds = requestTimeoutSeconds(by, key => sorla.getSetting(key));
    const approver = payload.teacherAssignedName;
    await actions.showPendingCancellationDialog(requests, typeName, approver, seconds);
    // Contains the people for whom a pass was created, whatever the answers to the requests were.
    return { done: created.personHashes, wasRequest: true };
  };
}
