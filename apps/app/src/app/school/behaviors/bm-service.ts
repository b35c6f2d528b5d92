import { Service, inject } from '@angular/core';
import type { MessageInitShape } from '@bufbuild/protobuf';
import type {
  ConsequenceTypeSchema,
  EditableConsequence,
  EditableConsequenceSchema,
  EditablePbisBehavior,
  EditablePbisBehaviorSchema,
  ImportBehaviorsRequestSchema,
  PbisTypeSchema,
} from '#generated/pbis';
import { PbisManager } from '#generated/services/pbis_manager';
import { StreamManager } from '#ui/stream-manager';
import { grpcClient } from '#wire/client';
import { CacheKey, CacheService } from '#app/core/cache';

export const BEHAVIOR_TYPES_CHANGED = 'BehaviorTypesChanged';
export const BEHAVIOR_RECORDS_CHANGED = 'BehaviorRecordsChanged';

/** What managers change: the types, and records that are already given. Failed calls reject. */
@Service()
export class BmService {
  private readonly client = grpcClient(PbisManager);
  private readonly cache = inject(CacheService);
  private readonly streams = inject(StreamManager);

  /** Creates the type if it has no ID. Without a restriction it keeps the stored one. */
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

  async completeConsequences(ids: number[]): Promise<void> {
    await this.client.completeConsequence({ ids });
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

  private async changeTypes(call: Promise<unknown>): Promise<void> {
    await call;
    this.cache.clearCacheByNamespace(CacheKey.SELECTION_ASSIGNER_CAROUSEL);
    this.streams.restartStreams(BEHAVIOR_TYPES_CHANGED);
  }
}
