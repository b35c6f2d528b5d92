/*
 * Wraps the hall-pass backend in methods that return promises. Calls that create, answer, start,
 * end or cancel a pass go through `changePasses`, which counts them as running saves, restarts the
 * streams that follow passes and remembers a failed change. `createHallPass` and `expireHallPass`
 * show failures and build on `issueHallPass` and `endHallPass`, which reject instead. Other calls
 * go straight to the client, and saving or deleting a type also clears the caches that depend on
 * types. A person who is refused is part of a normal result, not an error.
 */
import { Service, inject } from '@angular/core';
import type { MessageInitShape } from '@bufbuild/protobuf';
import { Subject } from 'rxjs';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { correctedTime } from '#domain/date/corrected-time.ts';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import type { HallPassErrorType } from '#domain/hall-pass/hall-pass-error-type.ts';
import { HallPassStatus } from '#domain/hall-pass/hall-pass-status.ts';
import type {
  CheckHallPassValidityError,
  EditableHallPass,
  HallPass,
  HallPassBlackOut,
  HallPassBlackOutSchema,
  HallPassSchema,
  HallPassType,
  HallPassTypeSchema,
  HallPassWithType,
} from '#generated/hall_pass';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { isTooLate } from '#ui/failure/failure-reason.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { requireRecord } from '#wire/client/require-record.ts';
import { FailedPassChange } from './failed-pass-change.ts';
import { HallPassMessages, HpmActionMessages } from './hall-pass-messages.ts';
import { HALL_PASSES_CHANGED } from './hall-passes-changed.ts';

/**
 * `listPasses` takes a shorter page for the last one. This must therefore not exceed what the
 * backend returns at once, or the list would end after the first page.
 */
const PAGE_SIZE = 1000;

/** One reason for which a person gets no pass. */
export interface HallPassValidationError {
  readonly error: HallPassErrorType;
  readonly personHash: string;
  readonly name: string;
  readonly maxPasses: number;
  readonly hallPassName: string;
}

export interface HallPassCreateOptions {
  readonly startDate?: Date | undefined;
  /** The staff member who is asked for approval. */
  readonly teacherHash?: string | undefined;
  readonly note?: string | undefined;
  /**
   * A missing value is sent as false, so restrictions apply unless the caller lifts them.
   */
  readonly ignoreRestrictions?: boolean;
  readonly createdViaKiosk?: boolean;
  /** The list from which the people were picked. */
  readonly listId?: number | undefined;
}

/**
 * One call can both refuse some people and create passes for others, so errors don't mean that
 * nothing was created.
 */
export interface HallPassCreateResult {
  readonly errors: readonly HallPassValidationError[];
  readonly passIds: readonly number[];
  readonly passes: readonly HallPassWithType[];
}

export interface HallPassListFilter {
  /** Limits the result to passes that the signed-in person issued or was asked to approve. */
  readonly show_mine?: boolean;
  /** Defaults to all states. */
  readonly pass_status?: readonly HallPassStatus[];
}

/** The calls of the hall-pass backend. They reject on failure, except where noted. */
@Service()
export class HallPassService {
  private readonly cache = inject(CacheService);
  private readonly client = grpcClient(HallPassManager);
  private readonly failedChange = inject(FailedPassChange);
  private readonly failures = inject(FailureService);
  private readonly saves = inject(RunningSaves);
  private readonly streams = inject(StreamManager);
  /**
   * Kept private so that other classes can listen but not emit.
   */
  private readonly ended = new Subject<number>();

  /** Emits the ID of each pass that was ended on this device. */
  readonly hallPassDidEnd$ = this.ended.asObservable();

  /** Refusals are part of the result. A failed call is shown, and resolves to undefined. */
  async createHallPass(
    ...pass: Parameters<HallPassService['issueHallPass']>
  ): Promise<HallPassCreateResult | undefined> {
    try {
      // The `await` matters: without it, a rejection would leave the method without reaching the
      // catch block.
      return await this.issueHallPass(...pass);
    } catch (error) {
      this.failures.show(HallPassMessages.CREATE_ERROR, error);
      return undefined;
    }
  }

  /** Like `createHallPass`, for callers that show the failure themselves. */
  async issueHallPass(
    hallPassTypeId: number,
    personHashes: readonly string[],
    minutes: number,
    options: HallPassCreateOptions = {},
  ): Promise<HallPassCreateResult> {
    const { startDate, teacherHash = '', note = '', listId = 0 } = options;
    // No pass ID is handed over, since the pass doesn't exist yet. A failure is thus not
    // remembered for later.
    const { errors, hallPassIds, hallPasses } = await this.changePasses(
      this.client.createHallPass({
        hallPassTypeId,
        personHashIssuedTo: [...personHashes],
        hallPassDuration: minutes,
        ...(startDate && { startDateTime: toDateTime(startDate) }),
        teacherHash,
        note,
        listId,
        ignoreRestrictions: !!options.ignoreRestrictions,
        isKiosk: !!options.createdViaKiosk,
      }),
    );
    return { errors: toValidationErrors(errors), passIds: hallPassIds, passes: hallPasses };
  }

  /**
   * Merges repeated refusals in the same way as creation does. It changes no pass, so it bypasses
   * `changePasses` and restarts no streams. A failed call rejects.
   */
  async checkHallPassValidity(
    personHashes: readonly string[],
    hallPassTypeId = 0,
    start?: Date,
  ): Promise<HallPassValidationError[]> {
    const { errors } = await this.client.checkHallPassValidity({
      peopleHashes: [...personHashes],
      hallPassTypeId,
      ...(start && { startDate: toDateTime(start) }),
    });
    return toValidationErrors(errors);
  }

  /**
   * Resolves to whether the pass is over, also if somebody else has already ended it. A failure is
   * shown.
   */
  async expireHallPass(
    hallPassId: number,
    time = correctedTime(),
    endedByHash = '',
  ): Promise<boolean> {
    try {
      await this.endHallPass(hallPassId, time, endedByHash);
      return true;
    } catch (error) {
      // Too late means that the pass has already ended, which is what the caller wanted. The user
      // is told so, and the result is still true.
      const isOver = isTooLate(error);
      this.failures.show(
        isOver ? HpmActionMessages.ALREADY_ENDED : HallPassMessages.END_ERROR,
        error,
      );
      return isOver;
    }
  }

  /** Like `expireHallPass`, for callers that show the failure themselves. */
  async endHallPass(hallPassId: number, time = correctedTime(), endedByHash = ''): Promise<void> {
    const expiredDateTime = toDateTime(time);
    await this.changePasses(
      this.client.expireHallPass({ hallPassId, expiredDateTime, endedByHash }),
      hallPassId,
    );
    // Reached after the backend has confirmed, so a failed attempt emits nothing, even if the pass
    // turns out to be over.
    this.ended.next(hallPassId);
  }

  async startHallPass(hallPassId: number): Promise<void> {
    await this.changePasses(this.client.startHallPass({ hallPassId }), hallPassId);
  }

  async approveHallPass(hallPassId: number, noteToRequester = ''): Promise<void> {
    await this.changePasses(
      this.client.approveHallPass({ hallPassId, noteToRequester }),
      hallPassId,
    );
  }

  /**
   * Uses the same backend call as `cancelHallPass`; the `denying` flag is what tells the two
   * apart.
   */
  async denyHallPass(hallPassId: number, noteToRequester = ''): Promise<void> {
    await this.changePasses(
      this.client.cancelHallPass({ hallPassId, noteToRequester, denying: true }),
      hallPassId,
    );
  }

  /** Cancels a request or a scheduled pass. */
  async cancelHallPass(hallPassId: number): Promise<void> {
    await this.changePasses(this.client.cancelHallPass({ hallPassId }), hallPassId);
  }

  async updateHallPass(
    hallPass: MessageInitShape<typeof HallPassSchema>,
  ): Promise<EditableHallPass> {
    // The request wraps the pass twice, because the outer `hallPass` is the editable form that
    // contains the pass itself. The call bypasses `changePasses`, so it doesn't restart the
    // streams that follow passes.
    return (await this.client.updateHallPass({ hallPass: { hallPass } })).hallPass!;
  }

  async listPasses(filter: HallPassListFilter = {}): Promise<HallPassWithType[]> {
    // Without `pass_status` each state is included. An empty array is different: it includes none
    // of them.
    const includes = (status: HallPassStatus) => filter.pass_status?.includes(status) ?? true;
    const request = {
      limit: PAGE_SIZE,
      showCreated: !!filter.show_mine,
      includeActive: includes(HallPassStatus.ACTIVE),
      includePending: includes(HallPassStatus.PENDING_APPROVAL),
      includeOverdue: includes(HallPassStatus.OVERDUE),
      includeScheduled: includes(HallPassStatus.SCHEDULED),
      includeEnded: includes(HallPassStatus.ENDED),
      includeDenied: includes(HallPassStatus.DENIED),
    };
    // If a pass is created in the meantime, the pages shift and one of them repeats a pass.
    const passes = new Map<number, HallPassWithType>();
    // 2300 passes take three requests, and the third returns 300 and ends the loop. With exactly
    // 2000, the third page is empty and ends it.
    for (let offset = 0; ; offset += PAGE_SIZE) {
      const { items } = await this.client.getHallPasses({ ...request, offset });
      // Taken before the page is added. A full page that brings nothing new also ends the loop,
      // which would otherwise run forever if the backend kept repeating a page.
      const known = passes.size;
      // A repeated pass keeps its first place in the list but takes the newer data.
      for (const { item } of items) if (item) passes.set(item.hallPass!.id, item);
      if (items.length < PAGE_SIZE || passes.size === known) return [...passes.values()];
    }
  }

  /** Each pass carries its type in `typeInfo`. */
  async getHallPassesForRecipient(recipientPersonHash: string): Promise<HallPass[]> {
    return (await this.client.getHallPassesForRecipient({ recipientPersonHash })).hallPass;
  }

  async getHallPassTypes(activeOnly = false, permittedOnly = false, kioskOnly = false) {
    const { hallPassType } = await this.client.getSorlaHallPassTypes({
      getActiveOnly: activeOnly,
      getPermittedOnly: permittedOnly,
      getKioskPassesOnly: kioskOnly,
    });
    return hallPassType;
  }

  async getHallPassTypesCounts(timeline: 'active' | 'expired' | 'scheduled') {
    // `timeline` is a choice between cases, so one request counts passes of one kind.
    const { hallPassTypeCount } = await this.client.getSorlaHallPassTypesCounts({
      timeline: { case: timeline, value: true },
    });
    return hallPassTypeCount;
  }

  async getHallPassType(hallPassTypeId: number): Promise<HallPassType> {
    return (await this.client.getSorlaHallPassType({ hallPassTypeId })).hallPassType!;
  }

  /**
   * Updates the type, or creates it if it has no ID. A missing `restriction` leaves the stored one
   * unchanged.
   */
  async updateHallPassType(
    hallPassType: MessageInitShape<typeof HallPassTypeSchema>,
  ): Promise<HallPassType> {
    const saved = await this.client.updateHallPassType({ hallPassType });
    // Comes after the save, so a failed call leaves the caches as they are and a successful one
    // can't leave old types in them.
    this.forgetTypes();
    return saved.hallPassType!;
  }

  async deleteHallPassType(typeId: number): Promise<void> {
    await this.client.deleteHallPassType({ typeId });
    this.forgetTypes();
  }

  async getBlackOutWindows(): Promise<HallPassBlackOut[]> {
    return (await this.client.getHallPassBlackOutWindows({})).hallPassBlackOutWindows;
  }

  async getBlackOutWindow(id: number): Promise<HallPassBlackOut> {
    // Reads the whole list and picks one entry from it. An unknown ID reaches `requireRecord` as
    // undefined.
    return requireRecord((await this.getBlackOutWindows()).find(window => window.id === id));
  }

  /** Updates the schedule, or creates it if it has no ID. */
  async updateBlackOutWindow(
    blackOutWindowInfo: MessageInitShape<typeof HallPassBlackOutSchema>,
  ): Promise<HallPassBlackOut> {
    const saved = await this.client.updateHallPassBlackOutWindow({ blackOutWindowInfo });
    return saved.blackOutWindowInfo!;
  }

  async deleteBlackOutWindow(blackOutWindowId: number): Promise<void> {
    await this.client.deleteHallPassBlackOutWindow({ blackOutWindowId });
  }

  /** A refusal that comes too late shows that the passes have changed meanwhile. */
  private async changePasses<T>(call: Promise<T>, passId = 0): Promise<T> {
    // Not awaited, so the caller gets the answer without waiting for the streams.
    const reload = () => void this.streams.restartStreams(HALL_PASSES_CHANGED);
    try {
      // The call is already running when it is passed in. Registering it lets `RunningSaves` know
      // of it until it settles.
      const response = await this.saves.add(call);
      reload();
      return response;
    } catch (error) {
      // Drops the failure of an earlier change first, so that at most the latest one is
      // remembered.
      this.failedChange.forget();
      // If the change came too late, the lists on screen are out of date and are loaded again.
      // Other failures are remembered with their pass, provided that there is an ID; 0 stands for
      // none.
      if (isTooLate(error)) reload();
      else if (passId) this.failedChange.remember(passId, error);
      // The caller still has to learn of the failure, to show it or to pass it on.
      throw error;
    }
  }

  /**
   * A further cache whose content depends on pass types has to be added here, or it keeps old
   * types after a change.
   */
  private forgetTypes(): void {
    this.cache.clearCacheByNamespace(
      CacheKey.SELECTION_ASSIGNER_CAROUSEL,
      CacheKey.HALL_PASS_TYPES_WITH_INACTIVE,
      CacheKey.MY_CLASS_ACTIONS,
    );
  }
}

/** Keeps the first refusal for each person and reason. */
function toValidationErrors(errors: readonly CheckHallPassValidityError[]) {
  const found = new Map<string, HallPassValidationError>();
  for (const { errorCode, personHash, name, maxPasses, hallPassName } of errors) {
    // The refusals mei 3, mei 3, mei 1 and theo 3 give the keys mei:3, mei:1 and theo:3, so three
    // entries remain, in the order of their first appearance.
    const key = `${personHash}:${errorCode}`;
    // The cast checks nothing: a code that this app doesn't know passes through, and whoever shows
    // the refusal has to cope with it.
    const error = errorCode as HallPassErrorType;
    if (!found.has(key)) found.set(key, { error, personHash, name, maxPasses, hallPassName });
  }
  return [...found.values()];
}
