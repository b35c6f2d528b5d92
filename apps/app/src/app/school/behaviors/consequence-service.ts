import { Service, inject } from '@angular/core';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import type { Consequence } from '#generated/pbis';
import { PbisManager } from '#generated/services/pbis_manager';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';

interface NewConsequences {
  /** The ID of the consequence type. */
  readonly type: number;
  readonly issuedTo: string[];
  readonly notes: string;
  /** The due time, usually the end of a day. */
  readonly completeBy?: Date | null | undefined;
}

/** Returns who got one of the created consequences. The others have left the school. */
export function recipientsOf(created: readonly Consequence[], issuedTo: readonly string[]) {
  if (created.length >= issuedTo.length) return issuedTo;
  const hashes = new Set(created.map(({ issuedToPerson }) => issuedToPerson?.personHash));
  return issuedTo.filter(hash => hashes.has(hash));
}

@Service()
export class ConsequenceService {
  private readonly client = grpcClient(PbisManager);
  private readonly saves = inject(RunningSaves);

  /** `listId` is the class or user list from which the students were picked. */
  async createConsequences(
    { completeBy, ...fields }: NewConsequences,
    listId?: number | null,
  ): Promise<Consequence[]> {
    const consequences = { ...fields, ...(completeBy && { completeBy: toDateTime(completeBy) }) };
    const call = this.client.createConsequences({ consequences, listId: listId ?? 0 });
    return (await this.saves.add(call)).consequence;
  }
}
