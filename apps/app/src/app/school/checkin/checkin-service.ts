/*
 * Wraps the calls of the check-in backend and keeps the rest of the app in step with them. Changes
 * to reasons clear the caches that contain reasons, and check-ins or check-outs that succeed for
 * somebody restart the streams registered under CHECKINS_CHANGED. createCheckin and createCheckout
 * return successes and refusals side by side for the caller to display. createCheckinWithDialogs
 * builds on createCheckin, shows the result itself and makes a second attempt for the people whose
 * refusal the user overrides.
 */
import { Injector, Service, inject } from '@angular/core';
import type { MessageInitShape } from '@bufbuild/protobuf';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import type { PeopleSelectorPerson } from '#app/shared/people-selector/people-selector-person.ts';
import {
  type RestrictionErrorRecord,
  restrictionErrorFromProto,
} from '#domain/restriction/restriction-error.ts';
import type {
  Checkin,
  CheckinReason,
  CheckinReasonSchema,
  CheckinResponse,
  CheckinSchema,
  CheckoutResponse,
  EditableCheckin,
} from '#generated/checkin';
import { CheckinManager } from '#generated/services/checkin_manager';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { CheckinMessages } from './checkin-messages.ts';
import { checkinPage, toCheckinOutcome } from './checkin-outcome.ts';

/** Use this name with `refreshOn` for everything that shows check-ins. */
export const CHECKINS_CHANGED = 'checkins changed';

/**
 * One request can fill both lists, since some people may be accepted while others are refused.
 */
export interface CheckinResult {
  readonly successPeopleHashes: readonly string[];
  readonly errors: readonly RestrictionErrorRecord[];
}

interface CheckinOptions {
  readonly note?: string | undefined;
  readonly isTardy?: boolean;
  /** Overrides restrictions and the limit of one check-in a day. */
  readonly override?: boolean | undefined;
  /** The list from which the people were picked. */
  readonly listId?: number | undefined;
}

/**
 * Leaves out override on purpose of the type: callers state whether bypassing is allowed, and the
 * dialogs decide for whom it happens.
 */
interface DialogOptions extends Pick<CheckinOptions, 'note' | 'isTardy' | 'listId'> {
  readonly showProfilePicture?: boolean;
  readonly canBypassError?: boolean;
}

/** The calls of the check-in backend. They reject on failure; refusals are part of the result. */
@Service()
export class CheckinService {
  private readonly cache = inject(CacheService);
  private readonly client = grpcClient(CheckinManager);
  private readonly failures = inject(FailureService);
  private readonly saves = inject(RunningSaves);
  /**
   * Kept for createCheckinWithDialogs, which gets a class to inject only after an import.
   */
  private readonly injector = inject(Injector);
  private readonly streams = inject(StreamManager);

  /** The counts are those of today. */
  async getReasons(getActiveOnly = false, includeCounts = false, kioskOnly = false) {
    const request = { getActiveOnly, includeCounts, kioskOnly };
    return (await this.client.getSorlaCheckinReasons(request)).checkinReasons;
  }

  async getReason(id: number): Promise<CheckinReason> {
    return (await this.client.getSorlaCheckinReason({ id })).checkinReason!;
  }

  /** Creates a reason that has no ID. */
  async upsertReason(checkinReason: MessageInitShape<typeof CheckinReasonSchema>) {
    const saved = await this.client.upsertCheckinReason({ checkinReason });
    // Runs after the awaited call, so a failed save leaves the caches alone, and nothing can cache
    // the old reasons again between clearing and saving.
    this.forgetReasons();
    return saved.checkinReason!;
  }

  async deleteReason(checkinReasonId: number): Promise<void> {
    await this.client.deleteCheckinReason({ checkinReasonId });
    this.forgetReasons();
  }

  async toggleCheckinReasonActive({ id }: CheckinReason): Promise<void> {
    await this.client.toggleCheckinReasonActive({ checkinReasonId: id });
    this.forgetReasons();
  }

  /**
   * One override flag sets both bypassMultiCheck and forceCheckIn, so the daily limit and the
   * restrictions are lifted together. The note is trimmed, so one made only of spaces is sent as
   * empty.
   */
  async createCheckin(
    peopleHashes: readonly string[],
    checkinReasonId: number,
    { note = '', isTardy = false, override = false, listId = 0 }: CheckinOptions = {},
  ): Promise<CheckinResult> {
    const request = {
      checkinReasonId,
      peopleHashes: [...peopleHashes],
      note: note.trim(),
      listId,
      bypassMultiCheck: override,
      meta: { isTardy, forceCheckIn: override },
    };
    // The call is registered with RunningSaves while it is under way; the result is converted once
    // it has succeeded.
    return this.toResult(await this.saves.add(this.client.checkin(request)));
  }

  async createCheckout(peopleHashes: readonly string[], checkinReasonId: number, note = '') {
    const request = { checkinReasonId, peopleHashes: [...peopleHashes], note: note.trim() };
    return this.toResult(await this.saves.add(this.client.checkout(request)));
  }

  /**
   * Creates a check-in and shows the result like the people selector. Rejects only if the first
   * call fails.
   */
  async createCheckinWithDialogs(
    people: readonly PeopleSelectorPerson[],
    reason: Pick<CheckinReason, 'id' | 'name'>,
    { showProfilePicture, canBypassError = false, ...options }: DialogOptions = {},
  ): Promise<{ successHashes: string[] }> {
    // Both modules are loaded on demand and in parallel, which keeps the dialog code out of the
    // service's static imports.
    const [{ OutcomeViews }, { reportOutcome }] = await Promise.all([
      import('#app/shared/people-selector/outcome-views.ts'),
      import('#app/shared/people-selector/report-outcome.ts'),
    ]);
    // After an await there is no injection context any more, so inject would throw here.
    const views = this.injector.get(OutcomeViews);
    const form = checkinPage(reason.name, showProfilePicture);
    // Unlike in the selector, nobody is waiting to be scanned next, so a refusal stays until it is
    // answered.
    const { refusalTimeout, ...dialog } = form.dialog ?? {};
    const page = { ...form, dialog };
    // Collects from both attempts. If Mei and Leila are refused and the user picks Mei, the first
    // attempt adds nobody, the second adds Mei, and the result holds only her.
    const successHashes: string[] = [];

    // Checks the given people in, records the successes and shows the outcome. Resolves to the
    // people whom the user wants to check in despite a refusal.
    const attempt = async (chosen: readonly PeopleSelectorPerson[], override: boolean) => {
      const hashes = chosen.map(({ personHash }) => personHash);
      const result = await this.createCheckin(hashes, reason.id, { ...options, override });
      successHashes.push(...result.successPeopleHashes);
      const outcome = toCheckinOutcome(result);
      // False on the second attempt, so a refusal that survives the override can't start another
      // round.
      const mayOverride = canBypassError && !override;
      return reportOutcome(views, { page, people: chosen, outcome, mayOverride });
    };

    // Not caught, so a failure here reaches the caller; nothing has been recorded at that point.
    const overridden = await attempt(people, false);
    if (overridden.length) {
      // People from the first attempt may already be checked in. A failure is therefore shown
      // instead of thrown, so that the caller still receives their hashes.
      await attempt(overridden, true).catch((error: unknown) =>
        this.failures.show(CheckinMessages.REQUEST_FAILED, error),
      );
    }
    return { successHashes };
  }

  async updateCheckin(checkin: MessageInitShape<typeof CheckinSchema>): Promise<EditableCheckin> {
    // The request wraps the check-in in an outer record, and the reply returns such a record,
    // hence the doubled name.
    return (await this.client.updateCheckin({ checkin: { checkin } })).checkin!;
  }

  async archiveCheckin(records: readonly Checkin[]): Promise<void> {
    // Only the IDs are sent, so other changes in the given records have no effect.
    await this.client.archiveCheckin({ ids: records.map(({ id }) => id) });
  }

  /**
   * Shared by check-ins and check-outs. If everybody was refused, nothing has changed, so caches
   * and streams are left as they are.
   */
  private toResult({ successPeopleHashes, error }: CheckinResponse | CheckoutResponse) {
    if (successPeopleHashes.length) {
      // Flex activities have check-in reasons too, so also clear what depends on them.
      this.cache.clearCacheByNamespace(CacheKey.MY_CLASS_FLEX_LIST_MEMBERS);
      // Not awaited, so the result doesn't wait for the streams to restart.
      void this.streams.restartStreams(CHECKINS_CHANGED);
    }
    return { successPeopleHashes, errors: error.map(restrictionErrorFromProto) };
  }

  /**
   * Called after each successful change to a reason, because the assigner's carousel and the class
   * actions are cached with data that depend on reasons.
   */
  private forgetReasons(): void {
    this.cache.clearCacheByNamespace(
      CacheKey.SELECTION_ASSIGNER_CAROUSEL,
      CacheKey.MY_CLASS_ACTIONS,
    );
  }
}
