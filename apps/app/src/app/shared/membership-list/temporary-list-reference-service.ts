import { Service } from '@angular/core';
import type { MembershipListRecord } from '#domain/membership-list/membership-list-record.ts';

/** Passes a list that the people selector has created to the table that waits for it. */
@Service()
export class TemporaryListReferenceService {
  private readonly lists = new Map<string, MembershipListRecord>();

  createTemporyReference(tempId: string, list: MembershipListRecord): void {
    this.lists.set(tempId, list);
  }

  getListFromReference(tempId: string): MembershipListRecord | undefined {
    return this.lists.get(tempId);
  }

  deleteTemporyReference(tempId: string): boolean {
    return this.lists.delete(tempId);
  }
}
