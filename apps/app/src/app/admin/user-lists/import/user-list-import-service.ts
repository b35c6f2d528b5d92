/*
 * Imports rows of list titles and people into lists that the user manages. People are looked up
 * for the whole file at once, then rows are grouped by title, and each group is added to an
 * existing or a new list. A failing group is recorded and the next one still runs, so the caller
 * gets a partial result instead of an error.
 */
import { Service, inject } from '@angular/core';
import { idNumberFinder } from '#domain/student-id/id-number-finder.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { withReason } from '#ui/failure/failure-reason.ts';
import type { UploadErrorRow, UploadRow } from '#ui/list-uploader/upload-fields.ts';
import {
  NO_PEOPLE_FILTERS,
  PsCollectionSearchImplService,
} from '#app/shared/people-data/ps-collection-search-impl-service.ts';
import { UserListService } from '#app/shared/user-list-data/user-list-service.ts';
import { isManagedBy } from '../user-list-filters.ts';
import { UserListImportMessages } from '../user-list-messages.ts';
import { UserListStore } from '../user-list-store.ts';

export interface UserListImport {
  readonly created: number;
  readonly failed: readonly UploadErrorRow[];
}

/**
 * Adds the people in a file to the user's own lists. Importing the same file again has no further
 * effect.
 */
@Service({ autoProvided: false })
export class UserListImportService {
  private readonly search = inject(PsCollectionSearchImplService);
  private readonly service = inject(UserListService);
  private readonly ulStore = inject(UserListStore);
  private readonly failures = inject(FailureService);

  /** Rejects only if nothing has been changed. */
  async import(rows: readonly UploadRow[]): Promise<UserListImport> {
    // Both steps only read, so a failure here can still reject. Later errors are caught per group.
    const [hashOf] = await Promise.all([this.findPeople(rows), this.ulStore.load()]);
    // Taken after loading, or the loaded lists would count as created.
    const before = this.ulStore.lists().length;
    const failed: UploadErrorRow[] = [];
    const fail = (some: readonly UploadRow[], errors: string) =>
      failed.push(...some.map(row => ({ row, errors, recordIndex: row.source.index })));

    const byTitle = new Map<string, UploadRow[]>();
    for (const row of rows.filter(hashOf)) {
      // 'Chess' and 'chess' form one group. The spelling in its first row names a new list.
      const title = row.listTitle!.toLowerCase();
      byTitle.set(title, [...(byTitle.get(title) ?? []), row]);
    }
    const unknown = rows.filter(row => !hashOf(row));
    fail(unknown, UserListImportMessages.NOT_FOUND);
    for (const group of byTitle.values()) {
      try {
        const hashes = group.map(row => hashOf(row)!);
        const members = await this.addTo(group[0]!.listTitle!, hashes);
        // The reply decides, not the request: a person missing from the returned members makes the
        // row fail.
        const refused = group.filter(row => !members.includes(hashOf(row)!));
        fail(refused, UserListImportMessages.ERROR);
      } catch (error) {
        this.failures.report(error);
        fail(group, withReason(UserListImportMessages.ERROR, error));
      }
    }
    return { created: this.ulStore.lists().length - before, failed };
  }

  private async addTo(title: string, hashes: readonly string[]): Promise<string[]> {
    // Lists from the SIS or managed by others are skipped, even if their title matches.
    const own = this.ulStore
      .lists()
      .filter(list => !list.isSIS && isManagedBy(list, this.ulStore.ownHash()))
      .find(list => list.title.toLowerCase() === title.toLowerCase());
    const { id } = own ?? (await this.ulStore.create({ title }));
    const members = await this.service.addMembers(id, hashes);
    // Brings the store's copy up to date with the new members.
    await this.ulStore.fetch(id);
    return members;
  }

  /** A row is matched by ID number first, and then by e-mail address. */
  private async findPeople(rows: readonly UploadRow[]) {
    const people = await this.search.collectionSearch('file', {
      ...NO_PEOPLE_FILTERS,
      fileUploadedPeople: rows.map(({ studentId = '', email = '' }) => ({
        studentId,
        email,
        firstName: '',
        lastName: '',
      })),
    });
    const findByNumber = idNumberFinder(people);
    // If two people share an address, the later one wins.
    const byEmail = new Map(people.map(one => [one.email.toLowerCase(), one.personHash]));
    return ({ studentId, email }: UploadRow) => {
      // The address counts only when the row has no ID number. A number that finds nobody doesn't
      // fall back to it.
      if (!studentId) return email && byEmail.get(email.toLowerCase());
      // A number that fits two people is ambiguous, so the row is reported as not found.
      const [person, another] = findByNumber(studentId);
      return another ? undefined : person?.personHash;
    };
  }
}
