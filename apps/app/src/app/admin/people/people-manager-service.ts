/*
 * Sends changes to people to the backend over gRPC and makes the app drop what it had loaded about
 * them. Creating, updating, deleting and archiving share one path: build the request, await the
 * call through expectOk, then call notifyChanged, which clears cached lists and restarts the
 * streams of people. A refused call throws before notifyChanged, so caches and streams stay as
 * they are. Reads, invitations and openSorla touch neither.
 */
import { Service, inject } from '@angular/core';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import type {
  CreatePeopleResponse,
  OpenSorlaResponse,
  UpdatePeopleResponse,
} from '#generated/people';
import type { ManagedPerson } from '#generated/person_account';
import { PeopleAdminManager } from '#generated/services/people_admin_manager';
import { PeopleManager } from '#generated/services/people_manager';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { PEOPLE_CHANGED } from '#app/shared/people-data/people-changed.ts';
import type { PersonFields } from './person-fields.ts';
import { type PersonChanges, toManagedPerson, toPersonUpdate } from './person-mapper.ts';

/** The super administrators' table of people. */
const PEOPLE_FEED = 'AdminPeopleFeed';

/**
 * Adds, changes and archives people. A refused call rejects with the backend's reason; a successful
 * one restarts `PEOPLE_CHANGED`.
 */
@Service()
export class PeopleManagerService {
  private readonly cache = inject(CacheService);
  private readonly peopleManager = grpcClient(PeopleManager);
  /**
   * Sends the invitations. All other calls go through peopleManager.
   */
  private readonly peopleAdmin = grpcClient(PeopleAdminManager);
  private readonly streams = inject(StreamManager);

  /** `hiResAvatar` requests large pictures. People whom the backend doesn't know are left out. */
  async readPeople(hashes: readonly string[], hiResAvatar = false): Promise<ManagedPerson[]> {
    // The spread makes a new array, so the request doesn't share the caller's readonly one.
    const request = { hash: [...hashes], hiResAvatar };
    // The answer can be shorter than the list of hashes, so callers have to match people by hash
    // and not by position.
    return (await expectOk(this.peopleManager.readPeople(request))).people;
  }

  /** Returns people in the form that lists show. */
  async readSimplePeople(hashes: readonly string[]) {
    return (await this.readPeople(hashes)).map(toSimplePerson);
  }

  /**
   * Sends a list with one person. The whole answer is returned, and no PIN emails are requested
   * unless the caller asks for them.
   */
  async createPeople(
    fields: PersonFields,
    { sorlaHash = '', sendPinEmails = false } = {},
  ): Promise<CreatePeopleResponse> {
    const people = [toManagedPerson(fields, sorlaHash)];
    const answer = await expectOk(this.peopleManager.createPeople({ people, sendPinEmails }));
    this.notifyChanged();
    return answer;
  }

  /**
   * Sends only what toPersonUpdate makes of the changes, so a caller can pass a single field, as a
   * password change does.
   */
  async updatePerson(
    changes: PersonChanges,
    personHash: string,
    sorlaHash = '',
  ): Promise<UpdatePeopleResponse> {
    const people = [toPersonUpdate(personHash, changes, sorlaHash)];
    const answer = await expectOk(this.peopleManager.updatePeople({ people }));
    this.notifyChanged();
    return answer;
  }

  /**
   * The backend takes a list of hashes, here with one entry. The promise resolves once the
   * deletion is accepted, without waiting for the restarted streams.
   */
  async deletePerson(personHash: string): Promise<void> {
    await expectOk(this.peopleManager.deletePeople({ hash: [personHash] }));
    this.notifyChanged();
  }

  /**
   * A list of one, so that the single and the bulk action share the same check and the same
   * notification.
   */
  archivePerson(personHash: string): Promise<void> {
    return this.archivePeople([personHash]);
  }

  /** Archives all of these people or none. */
  async archivePeople(personHashes: readonly string[]): Promise<void> {
    await expectOk(this.peopleManager.archivePeople({ hash: [...personHashes] }));
    this.notifyChanged();
  }

  /**
   * Returns the promise of expectOk directly, so a refusal reaches the caller as a rejection.
   */
  openSorla(sorlaHash: string): Promise<OpenSorlaResponse> {
    return expectOk(this.peopleManager.openSorla({ sorlaHash }));
  }

  async resendPinEmail(personHash: string, sendPinEmails = true): Promise<void> {
    await this.peopleAdmin.resendPinEmail({ personHash, sendPinEmails });
  }

  /**
   * Sends an invitation to everybody whom the signed-in person may see and who has not registered.
   */
  async resendAllInvites(): Promise<void> {
    await this.peopleAdmin.resendAllInvites({ sendInviteEmail: true });
  }

  async getMyTeams(personHash: string): Promise<string[]> {
    return (await this.peopleManager.getTeams({ personHash })).teams;
  }

  /** Reloads everything that shows people. */
  notifyChanged(): void {
    // The caches go first. A reader that reacts to the restarted streams would otherwise still
    // find the old entries. A new cache that holds data about people has to be added here, or it
    // stays stale after a change.
    this.cache.clearCacheByNamespace(
      CacheKey.MY_CLASS_FLEX_LIST_MEMBERS,
      CacheKey.MY_CLASS_LIST_MEMBERS,
      CacheKey.MY_CLASS_PERIOD_REGISTRATIONS,
      CacheKey.STATS_USER,
      CacheKey.STUDENT_SCHEDULE,
      CacheKey.USER_LIST_TEACHERS,
    );
    // Not awaited, so a save is reported as done before the streams have delivered the new state.
    void this.streams.restartStreams([PEOPLE_CHANGED, PEOPLE_FEED]);
  }
}

/** Converts a person to the form that lists show. */
function toSimplePerson({ identity, account, accountRoleType, archived }: ManagedPerson) {
  // The badge comes from the role type alone. Identity and account can be missing, in which case
  // their texts become empty and lists needn't check for undefined.
  const { name, iconUrl, iconColor } = roleFromType(accountRoleType);
  return {
    personHash: identity?.hash ?? '',
    profileImageUrl: account?.profileImageUrl ?? '',
    displayName: account?.displayName ?? '',
    badgeRoleName: name,
    badgeIconUrl: iconUrl,
    badgeIconColor: iconColor,
    archived,
    firstName: identity?.firstName ?? '',
    lastName: identity?.lastName ?? '',
    studentId: identity?.studentId ?? '',
  };
}
