import { Service, inject } from '@angular/core';
import { create } from '@bufbuild/protobuf';
import { type Observable, defer, finalize, lastValueFrom, scan, switchMap, toArray } from 'rxjs';
import {
  type BulkPersonFields,
  BulkPersonFieldsSchema,
  type SyncPeopleBulkResponse,
  type SyncPeopleBulkResponse_ArchivePeople,
} from '#generated/people';
import { PeopleAdminManager } from '#generated/services/people_admin_manager';
import { eachInSteps } from '#domain/steps/each-in-steps.ts';
import type { UploadValues } from '#ui/list-uploader/upload-fields.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { PeopleManagerService } from '../people-manager-service.ts';
import { toBulkPersonFields } from './people-import-rows.ts';

export interface PeopleImportListState {
  readonly defaultRole: string;
  readonly updateOrSkip: 'skip' | 'update';
  readonly sendPinEmails: boolean;
  /** Requests the people who have the default role but are not on the list. */
  readonly archiveUsers: boolean;
  readonly useStudentIdAsId?: boolean;
}

export type MissingPerson = SyncPeopleBulkResponse_ArchivePeople;

/** Everything that the backend has reported about an import so far. */
export interface ImportProgress {
  readonly done: number;
  /** From 0 to 1. */
  readonly totalProgress: number;
  readonly created: number;
  readonly updated: number;
  readonly skipped: number;
  /** Students who were imported without the address in their row. */
  readonly withoutEmail: number;
  /** The refused rows, by their index in the list that was sent. */
  readonly refused: readonly { readonly index: number; readonly message: string }[];
  readonly missing: readonly MissingPerson[];
}

export const NO_PROGRESS: ImportProgress = {
  done: 0,
  totalProgress: 0,
  created: 0,
  updated: 0,
  skipped: 0,
  withoutEmail: 0,
  refused: [],
  missing: [],
};

/**
 * Adds and updates many people at once. Afterwards, lists of people reload, even if the import has
 * failed.
 */
@Service()
export class PeopleImportService {
  private readonly peopleAdmin = grpcClient(PeopleAdminManager);
  private readonly peopleManager = inject(PeopleManagerService);

  /** Unsubscribing stops the import. Rows that were already processed stay. */
  uploadList(
    options: PeopleImportListState,
    rows: readonly UploadValues[],
  ): Observable<ImportProgress> {
    const { useStudentIdAsId: value } = options;
    const send = (personFields: BulkPersonFields[]) => {
      const call = this.peopleAdmin.syncPeopleBulk({
        personFields,
        sendPinEmails: options.sendPinEmails,
        archivePeople: options.archiveUsers,
        useRole: options.defaultRole,
        syncRoster: options.updateOrSkip === 'update',
        ...(value !== undefined && { idField: { case: 'useStudentId', value } }),
      });
      return call.pipe(finalize(call.close));
    };
    return defer(() => toMessages(rows, options.defaultRole)).pipe(
      switchMap(send),
      scan(addMessage, NO_PROGRESS),
      finalize(() => this.peopleManager.notifyChanged()),
    );
  }

  /** Resolves to the people whom the backend refused to archive, with its reason. */
  async archivePeople<T extends { personHash: string; email?: string }>(
    people: readonly T[],
  ): Promise<(T & { readonly reason: string })[]> {
    const hashes = people.flatMap(({ email, personHash }) => (email ? [] : personHash));
    if (hashes.length) await this.peopleManager.archivePeople(hashes);

    const withEmail = people.filter(({ email }) => email);
    const call = this.peopleAdmin.archivePeopleBulk({
      email: withEmail.map(({ email }) => email!),
      personHash: withEmail.map(({ personHash }) => personHash),
    });
    try {
      const answers = await lastValueFrom(call.pipe(toArray()));
      return answers.flatMap(({ error }) => {
        const person = error && withEmail[error.index];
        return person ? [{ ...person, reason: error.message }] : [];
      });
    } finally {
      this.peopleManager.notifyChanged();
    }
  }
}

async function toMessages(
  rows: readonly UploadValues[],
  defaultRole: string,
): Promise<BulkPersonFields[]> {
  const messages: BulkPersonFields[] = [];
  await eachInSteps(rows, row => {
    messages.push(create(BulkPersonFieldsSchema, toBulkPersonFields(row, defaultRole)));
  });
  return messages;
}

/** A message may leave out what an earlier one has reported, so keep the earlier values. */
const addMessage = (before: ImportProgress, message: SyncPeopleBulkResponse): ImportProgress => ({
  done: Math.max(before.done, message.index + 1),
  totalProgress: message.totalProgress || before.totalProgress,
  created: message.totalCreated || before.created,
  updated: message.totalUpdated || before.updated,
  skipped: message.totalIgnored || before.skipped,
  withoutEmail: message.totalWithoutEmail || before.withoutEmail,
  refused: message.error ? before.refused.concat(message.error) : before.refused,
  missing: message.archivePeople.length ? message.archivePeople : before.missing,
});
