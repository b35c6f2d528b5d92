/*
 * Reads and changes user lists and their members through two gRPC clients, and turns full lists
 * into records. Three cached views, of one's own lists, all lists and the teacher labels, share
 * one rule: each write to a list goes through `change`, which clears all three once the backend
 * has answered. Writes to members go through `changeMembers`, which clears a different cache
 * namespace. Updates also queue up behind each other on `lastUpdate`.
 */
import { Service, inject } from '@angular/core';
import { UserLists } from '#generated/services/user_lists';
import { UserListsMember } from '#generated/services/user_lists_member';
import type { UserListMinimal, UserList_Member } from '#generated/user_list';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { type UserListFields, type UserListRecord, toUserListRecord } from './user-list-record.ts';

const PAGE_SIZE = 1000;

/** The Sorla's user lists and their members. After a change, filters load the lists again. */
@Service()
export class UserListService {
  private readonly cache = inject(CacheService);
  private readonly lists = grpcClient(UserLists);
  private readonly members = grpcClient(UserListsMember);
  /**
   * The end of the queue of updates. It starts out resolved, so the first update has nothing to
   * wait for.
   */
  private lastUpdate: Promise<unknown> = Promise.resolve();
  /**
   * `cacheMinimals` uses `this.cache` at once, and fields are initialised from top to bottom, so
   * `cache` has to stay above this line.
   */
  private readonly myLists = this.cacheMinimals(CacheKey.USER_LIST_MY_LISTS, true);
  private readonly allLists = this.cacheMinimals(CacheKey.USER_LIST_ALL_LISTS, false);
  private readonly teachers = this.cache.create(
    CacheKey.USER_LIST_TEACHERS,
    async () => new Map((await this.fetchAll()).map(list => [list.id, teacherAndRoom(list)])),
    { ttl: 60 },
  );

  fetchAllMinimal({ onlyMyLists }: { readonly onlyMyLists: boolean }): Promise<UserListMinimal[]> {
    return (onlyMyLists ? this.myLists : this.allLists).get();
  }

  /** Also returns inactive lists. */
  async fetchAll(): Promise<UserListRecord[]> {
    const all: UserListRecord[] = [];
    let pageToken = 0;
    do {
      const request = { pageSize: PAGE_SIZE, pageToken, showInactive: true };
      const { userLists, nextPageToken } = await this.lists.listUserLists(request);
      all.push(...userLists.map(toUserListRecord));
      // Zero ends the loop. An empty page counts as the end whatever token comes with it, or a
      // backend that still sends one would keep the loop running. If pages of 1000, 300 and 0
      // lists arrive, `all` holds 1300 and no fourth request is made.
      pageToken = userLists.length ? Number(nextPageToken) : 0;
    } while (pageToken);
    return all;
  }

  /** The teacher and the room of each list, by its ID. They tell apart lists with the same title. */
  fetchTeachers(): Promise<ReadonlyMap<number, string>> {
    return this.teachers.get();
  }

  async get(id: number): Promise<UserListRecord> {
    return toUserListRecord(await this.lists.getUserList({ id }));
  }

  async create(fields: Partial<UserListFields>): Promise<UserListRecord> {
    // The default comes before the spread, so `active: false` in `fields` wins. An explicit
    // `active: undefined` would replace the default too.
    const created = this.lists.createUserList({ active: true, ...fields });
    return toUserListRecord(await this.change(created));
  }

  /**
   * The backend stores a list as a whole. So fetch it first, to keep colleagues' changes, and wait for
   * the update before this one, such as that of the managers while their list is being edited.
   */
  update(id: number, changes: Partial<UserListFields>): Promise<UserListRecord> {
    const update = async () => {
      // Fetches when this update's turn comes, not when `update` is called. If a new title and a
      // new `managerListId` are saved in quick succession, the second update reads a list that
      // already has the new title; fetched earlier, it would send the old title back.
      const list = { ...(await this.lists.getUserList({ id })), ...changes };
      return toUserListRecord(await this.change(this.lists.updateUserList({ list })));
    };
    // Passing `update` twice runs it whether the previous update succeeded or failed. A failure
    // thus reaches only its own caller and doesn't stop those behind it.
    const updated = this.lastUpdate.then(update, update);
    this.lastUpdate = updated;
    return updated;
  }

  async delete(id: number): Promise<void> {
    await this.change(this.lists.deleteUserList({ id }));
  }

  async setHomeroom(ids: readonly number[], enableHomeroom: boolean): Promise<void> {
    await this.change(this.lists.setHomeroom({ ids: [...ids], enableHomeroom }));
  }

  async listMembers(userListId: number): Promise<UserList_Member[]> {
    return (await this.members.listUserListMembers({ userListId })).members;
  }

  /** Resolves to the hashes of all people who are on the list now. */
  async addMembers(userListId: number, hashes: readonly string[]): Promise<string[]> {
    const request = { userListId, hash: [...hashes] };
    const { member } = await this.changeMembers(this.members.addUserListMember(request));
    return member.map(({ hash }) => hash);
  }

  async removeMembers(userListId: number, hashes: readonly string[]): Promise<void> {
    const request = { userListId, hash: [...hashes] };
    await this.changeMembers(this.members.removeUserListMember(request));
  }

  /**
   * Clears the cache only after the call has succeeded. If it fails, the `await` throws, the cache
   * stays and the caller gets the error.
   */
  private async changeMembers<T>(call: Promise<T>): Promise<T> {
    const answer = await call;
    this.cache.clearCacheByNamespace(CacheKey.MY_CLASS_LIST_MEMBERS);
    return answer;
  }

  private cacheMinimals(key: string, onlyMyLists: boolean) {
    const fetch = async () => (await this.lists.getUserListMinimals({ onlyMyLists })).userLists;
    return this.cache.create(key, fetch, { ttl: 60 });
  }

  /**
   * Expects a call that is already under way and passes on its answer. Clearing comes after the
   * `await`, because a read during the call could otherwise fill the caches with the old lists
   * again. After a failed call they stay as they are.
   */
  private async change<T>(call: Promise<T>): Promise<T> {
    const answer = await call;
    this.myLists.clear();
    this.allLists.clear();
    this.teachers.clear();
    return answer;
  }
}

/**
 * Leaves out empty parts, so no stray comma or space remains: "Ann", "Lee" and "B12" give "Ann
 * Lee, B12", a list without a creator gives "B12", and one with neither gives an empty text.
 */
const teacherAndRoom = ({ creator, location }: UserListRecord) =>
  [`${creator.firstName} ${creator.lastName}`.trim(), location].filter(Boolean).join(', ');
