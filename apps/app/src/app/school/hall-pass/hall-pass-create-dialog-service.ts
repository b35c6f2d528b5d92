/*
 * Creates hall passes for a group of people and turns refusals into dialogs. `createHallPass`
 * first sends the call with restrictions in force. A self-granted pass then gets one combined
 * explanation, while in other cases the refusals are asked about reason by reason. People whose
 * reasons were all overridden go into a second call that ignores restrictions, and refusals from
 * that call are shown without an override. The dialogs must run one after another, since an answer
 * decides who is named in the later ones. The result joins the passes of both calls.
 */
import { Service, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { HallPassErrorType } from '#domain/hall-pass/hall-pass-error-type.ts';
import { Permission } from '#domain/role/permission.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import type { HallPassWithType } from '#generated/hall_pass';
import {
  SystemAlertCloseEventType,
  type SystemAlertModalData,
  SystemAlertModalType,
} from '#ui/alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { withReason } from '#ui/failure/failure-reason.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { ServerError } from '#ui/failure/server-error.ts';
import { MOST_NAMES, joinLabels } from '#ui/text/join-labels.ts';
import {
  type HallPassCreateOptions,
  HallPassService,
  type HallPassValidationError,
} from './hall-pass-service.ts';
import { REFUSAL_TEXTS, RefusalMessages, reasonForStudent } from './refusal-messages.ts';

export interface HallPassCreation extends Pick<
  HallPassCreateOptions,
  'startDate' | 'teacherHash' | 'note' | 'listId'
> {
  /** For a student who creates their own pass. A refusal is explained and can't be overridden. */
  readonly isSelfGranted?: boolean;
  readonly typeId: number;
  readonly personHashes: readonly string[];
  /** In minutes. */
  readonly duration: number;
}

/** The people who got a pass. The three lists have the same order. */
export interface CreatedHallPasses {
  readonly personHashes: readonly string[];
  readonly passIds: readonly number[];
  readonly passes: readonly HallPassWithType[];
}

/**
 * Looks up the key that belongs to a number, because `REFUSAL_TEXTS` is indexed by key. A code
 * that isn't in `HallPassErrorType` gives undefined, and `askAbout` then falls back to a general
 * text that contains the number.
 */
const nameOfReason = (error: number) =>
  (Object.keys(HallPassErrorType) as (keyof typeof HallPassErrorType)[]).find(
    name => HallPassErrorType[name] === error,
  );

/** Creates passes, and shows a dialog for each reason for which people are refused. */
@Service()
export class HallPassCreateDialogService {
  private readonly failures = inject(FailureService);
  private readonly hallPasses = inject(HallPassService);
  private readonly modal = inject(SystemAlertModalService);
  private readonly permissions = inject(PermissionsService);
  private readonly sorla = inject(SorlaFacade);

  /** Rejects after a "System Error" dialog if the call fails and nobody got a pass. */
  async createHallPass(creation: HallPassCreation): Promise<CreatedHallPasses> {
    // People without a refusal already have their passes after this call, so nothing below may
    // send the full list again.
    const { passes, errors } = await this.send(creation, creation.personHashes, false);
    if (creation.isSelfGranted) {
      if (errors.length) await this.showDenial(errors);
      return toCreated(passes);
    }

    // Without refusals this is empty and no dialog opens, so the method ends after the first call.
    const overridden = await this.askByReason(errors, creation, true);
    if (!overridden.length) return toCreated(passes);
    try {
      // Sends the overridden people alone. Including the others would give them a second pass.
      const second = await this.send(creation, overridden, true);
      // The answer is ignored: overriding has been tried already, so these dialogs just inform and
      // there is no third call.
      await this.askByReason(second.errors, creation, false);
      return toCreated([...passes, ...second.passes]);
    } catch (error) {
      // Some passes already exist, so the caller must not offer to create them again.
      if (!passes.length) throw error;
      return toCreated(passes);
    }
  }

  private async send(
    { typeId, duration, startDate, teacherHash, note, listId }: HallPassCreation,
    personHashes: readonly string[],
    ignoreRestrictions: boolean,
  ) {
    const options = { startDate, teacherHash, note, listId, ignoreRestrictions };
    try {
      return await this.hallPasses.issueHallPass(typeId, personHashes, duration, options);
    } catch (error) {
      this.failures.report(error);
      const { SYSTEM_ERROR_HEADING: heading, SYSTEM_ERROR } = RefusalMessages;
      // Waits until the dialog is closed, so the caller sees the rejection after the user has read
      // the message.
      await this.show({ heading, message: withReason(SYSTEM_ERROR, error) });
      throw new ServerError(SYSTEM_ERROR, { cause: error });
    }
  }

  /** Returns the people for whom the user has overridden every reason. */
  private async askByReason(
    errors: readonly HallPassValidationError[],
    { startDate }: HallPassCreation,
    mayOverride: boolean,
  ): Promise<string[]> {
    // Suppose mei is refused for reasons 1 and 3, and theo for 3. If the user doesn't override 1,
    // mei leaves the set and the dialog for 3 names theo alone. If that one is overridden, the
    // result is theo.
    const remaining = new Set(errors.map(({ personHash }) => personHash));
    // Sorting by code keeps the order of the dialogs independent of the order in which the backend
    // lists the refusals.
    for (const reason of [...new Set(errors.map(({ error }) => error))].sort((a, b) => a - b)) {
      const refused = errors.filter(one => one.error === reason && remaining.has(one.personHash));
      // Everybody with this reason has already dropped out through an earlier one, so there is
      // nothing left to ask.
      if (!refused.length) continue;
      const canBypass = mayOverride && this.canBypass(reason);
      if (await this.askAbout(reason, refused, canBypass, startDate)) continue;
      // One reason that isn't overridden is enough to lose the pass, so these people aren't asked
      // about again.
      for (const { personHash } of refused) remaining.delete(personHash);
    }
    return [...remaining];
  }

  private async askAbout(
    reason: HallPassErrorType,
    refused: readonly HallPassValidationError[],
    canBypass: boolean,
    startDate: Date | undefined,
  ): Promise<boolean> {
    // A refusal can come with an empty name, which would leave a gap in the sentence.
    const allNames = refused.map(({ name }) => name || RefusalMessages.NO_NAME);
    const names = joinLabels(allNames, MOST_NAMES);
    const name = nameOfReason(reason);
    const [heading, message] = name
      ? REFUSAL_TEXTS[name]({
          names,
          count: refused.length,
          maxPasses: refused[0]!.maxPasses,
          startsLater: !!startDate && startDate > new Date(),
        })
      : [RefusalMessages.STUDENT_DENIED, `${names} ${RefusalMessages.UNKNOWN_REASON(reason)}`];
    // The highlighted button is the safe answer, so overriding is the modal's close button.
    const answer = await this.show({
      heading,
      message,
      ...(reason === HallPassErrorType.HALL_PASS_ACTIVE && { subMessage: names }),
      ...(allNames.length > MOST_NAMES && {
        moreText: { label: RefusalMessages.ALL_NAMES(allNames.length), text: allNames.join(', ') },
      }),
      ...(canBypass && {
        confirmActionBtn: RefusalMessages.CLOSE,
        closeBtn: RefusalMessages.OVERRIDE,
      }),
    });
    // `canBypass` has to be checked as well: without the override button, the same close event
    // merely means that the dialog was dismissed. A dialog that closes without an event counts as
    // not overridden.
    return canBypass && answer?.type === SystemAlertCloseEventType.CLOSE;
  }

  private canBypass(reason: HallPassErrorType): boolean {
    // Nobody can override this reason, whatever their permissions. A blackout window needs the
    // permission or the staff setting, and the remaining reasons need neither.
    if (reason === HallPassErrorType.GONE) return false;
    return (
      reason !== HallPassErrorType.BLACK_OUT_WINDOW ||
      this.permissions.hasPermission(Permission.HALL_PASS_TYPE_MANAGE) ||
      this.sorla.getSetting(SorlaSettingKey.PASS_STAFF_BLACKOUT_BYPASS)
    );
  }

  private async showDenial(errors: readonly HallPassValidationError[]): Promise<void> {
    const message = errors.map(({ error }) => reasonForStudent(error)).join('\n');
    await this.show({ heading: RefusalMessages.STUDENT_DENIED, message });
  }

  private async show(data: SystemAlertModalData) {
    const { closed } = await this.modal.open({ modalType: SystemAlertModalType.ERROR, ...data });
    // `closed` may complete without a value. `firstValueFrom` would reject then, so the default
    // turns that case into undefined.
    return firstValueFrom(closed, { defaultValue: undefined });
  }
}

const toCreated = (passes: readonly HallPassWithType[]): CreatedHallPasses => ({
  passes,
  passIds: passes.map(({ hallPass }) => hallPass!.id),
  personHashes: passes.flatMap(({ hallPass }) => hallPass!.recipientPersonView?.personHash ?? []),
});
