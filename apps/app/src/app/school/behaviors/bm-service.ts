import { Service, inject } from '@angular/core';
import { type MessageInitShape, create } from '@bufbuild/protobuf';
import { ConsequenceStatus } from '#domain/behavior/consequence-rules.ts';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { plainMessage } from '#domain/type/plain-message.ts';
import {
  ConsequenceSchema,
  type ConsequenceType,
  type ConsequenceTypeSchema,
  type EditableConsequence,
  type EditableConsequenceSchema,
  type EditablePbisBehavior,
  type EditablePbisBehaviorSchema,
  type ImportBehaviorsRequestSchema,
  type PbisType,
  type PbisTypeSchema,
} from '#generated/pbis';
import { PbisManager } from '#generated/services/pbis_manager';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { isMissing } from '#wire/client/is-missing.ts';
import { requireRecord } from '#wire/client/require-record.ts';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';

export const BEHAVIOR_TYPES_CHANGED = 'BehaviorTypesChanged';
export const BEHAVIOR_RECORDS_CHANGED = 'BehaviorRecordsChanged';

/** The calls of the behavior manager, for types and for existing records. Failed calls reject. */
@Service()
export class BmService {
  private readonly client = grpcClient(PbisManager);
  private readonly auth = inject(AuthInfoService);
  private readonly cache = inject(CacheService);
  private readonly streams = inject(StreamManager);

  async getType(id: number): Promise<PbisType> {
    return requireRecord((await this.client.getType({ id })).type);
  }

  async getConsequenceType(id: number): Promise<ConsequenceType> {
    const { consequenceType } = await this.client.getConsequenceTypes({});
    return requireRecord(consequenceType.find(type => type.id === id));
  }

  /** Creates the type if it has no ID. A missing restriction leaves the stored one unchanged. */
  updateType(type: MessageInitShape<typeof PbisTypeSchema>): Promise<void> {
    return this.changeTypes(this.client.updateType({ type }));
  }

  deleteType(id: number): Promise<void> {
    return this.changeTypes(this.client.deleteType({ id }));
  }

  /** Creates the type if it has no ID. */
  updateConsequenceType(type: MessageInitShape<typeof ConsequenceTypeSchema>): Promise<void> {
    return this.changeTypes(this.client.updateConsequenceType({ consequenceType: type }));
  }

  deleteConsequenceType(id: number): Promise<void> {
    return this.changeTypes(this.client.deleteConsequenceType({ id }));
  }

  async updateBehavior(
    behavior: MessageInitShape<typeof EditablePbisBehaviorSchema>,
  ): Promise<EditablePbisBehavior | undefined> {
    return (await this.client.updateBehavior({ behavior })).behavior;
  }

  async updateConsequence(
    consequence: MessageInitShape<typeof EditableConsequenceSchema>,
  ): Promise<EditableConsequence | undefined> {
    return (await this.client.updateConsequence({ consequence })).consequence;
  }

  /**
   * Resolves to the updated rows. They are put together here, because the call's answer is empty.
   */
  async completeConsequences(rows: readonly EditableConsequence[]): Promise<EditableConsequence[]> {
    await this.client.completeConsequence({ ids: rows.map(({ consequence }) => consequence!.id) });
    const { firstName = '', lastName = '' } = this.auth.authPerson() ?? {};
    return rows.map(row => ({
      ...row,
      consequence: create(ConsequenceSchema, {
        ...plainMessage(row.consequence!),
        complete: true,
        status: ConsequenceStatus.COMPLETE,
        completedAt: toDateTime(new Date()),
        completedByPerson: { firstName, lastName },
      }),
    }));
  }

  /**
   * There is no call for undoing a completion, so this saves the consequence without one. Resolves to
   * undefined if a colleague has archived it.
   */
  async reactivateConsequence(row: EditableConsequence): Promise<EditableConsequence | undefined> {
    const undone = {
      complete: false,
      status: ConsequenceStatus.NOT_COMPLETED,
      completedAt: toDateTime(new Date(0)),
    };
    const consequence = { ...plainMessage(row.consequence!), ...undone };
    try {
      return await this.updateConsequence({ ...plainMessage(row), consequence });
    } catch (error) {
      if (!isMissing(error)) throw error;
      return undefined;
    }
  }

  async deleteBehaviors(ids: number[]): Promise<void> {
    await this.client.deleteBehavior({ ids });
  }

  async deleteConsequences(ids: number[]): Promise<void> {
    await this.client.deleteConsequence({ ids });
  }

  /** Emits the totals and the refused rows so far. */
  importBehaviors(request: MessageInitShape<typeof ImportBehaviorsRequestSchema>) {
    return this.client.importBehaviors(request);
  }

  /** Call this after changes that affect who may assign which types, such as a setting. */
  refreshTypes(): void {
    this.cache.clearCacheByNamespace(
      CacheKey.SELECTION_ASSIGNER_CAROUSEL,
      CacheKey.MY_CLASS_ACTIONS,
    );
    void this.streams.restartStreams(BEHAVIOR_TYPES_CHANGED);
  }

  private async changeTypes(call: Promise<unknown>): Promise<void> {
    await call;
    this.refreshTypes();
  }
}
