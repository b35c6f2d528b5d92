import { Service, inject } from '@angular/core';
import { isTardyType } from '#domain/behavior/behavior-category.ts';
import type {
  ConsequenceOrBehavior,
  ConsequenceType,
  PbisBehavior,
  PbisType,
} from '#generated/pbis';
import { PbisManager } from '#generated/services/pbis_manager';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';

interface NewBehavior {
  readonly typeId: number;
  readonly message: string;
  readonly recipientIds: string[];
  /** The class or user list from which the students were picked. */
  readonly listId?: number;
}

/** Reads the types and records behaviors. Failed calls reject, and the callers report them. */
@Service()
export class BehaviorService {
  private readonly client = grpcClient(PbisManager);
  private readonly saves = inject(RunningSaves);

  async getTypes(getActiveOnly = false, getPermittedOnly = false): Promise<PbisType[]> {
    return (await this.client.getTypes({ getActiveOnly, getPermittedOnly })).types;
  }

  async getConsTypes(activeOnly = false, getPermittedOnly = false): Promise<ConsequenceType[]> {
    const { consequenceType } = await this.client.getConsequenceTypes({
      activeOnly,
      getPermittedOnly,
    });
    return consequenceType;
  }

  async getTardyTypeId(): Promise<number | undefined> {
    return (await this.getTypes()).find(isTardyType)?.id;
  }

  async getBehavior(id: number): Promise<PbisBehavior | undefined> {
    return (await this.client.getBehavior({ id })).behavior;
  }

  /** Returns everything that a student was given: behaviors and consequences. */
  async getStudentToolsBehaviors(personHash: string): Promise<ConsequenceOrBehavior[]> {
    return (await this.client.getStudentToolsBehaviors({ personHash })).item;
  }

  /** Returns the hashes of recipients who have left the school. The others have the behavior. */
  async createBehavior(behavior: NewBehavior): Promise<readonly string[]> {
    return (await this.saves.add(this.client.createBehavior(behavior))).gonePeopleHashes;
  }
}
