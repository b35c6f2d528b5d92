import { Service, computed, effect, inject, untracked } from '@angular/core';
import { type ActivatedRouteSnapshot, Router } from '@angular/router';
import { GROUPS_CHANGED } from '#domain/group/group-constants.ts';
import { GROUP_RIGHTS, type GroupRight, mayPostTypeToGroup } from '#domain/group/group-rights.ts';
import {
  type GroupDetailsRecord,
  GroupMembershipRank,
  type GroupRecord,
  isMember,
  rankIn,
} from '#domain/group/group-record.ts';
import { findRankAfterJoin, mayLeaveGroup } from '#domain/group/school-choice.ts';
import { Permission } from '#domain/role/permission.ts';
import type { GetSorlaGroupsResponse } from '#generated/group';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { compareTexts } from '#ui/sort/compare-texts.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { PEOPLE_CHANGED } from '#app/shared/people-data/people-changed.ts';
import { GroupsService, mapAllGroupResponse } from './groups-service.ts';
import { GroupsActions, GroupsStore } from './groups-store.ts';

/** How long a loaded collection counts as fresh, in milliseconds. */
const LIFETIME = 5 * 60_000;

/** Returns the hash of the group to which a route belongs. */
export function findGroupHash({ params, children }: ActivatedRouteSnapshot): string | undefined {
  return (params['groupHash'] as string | undefined) ?? children.map(findGroupHash).find(Boolean);
}

/**
 * The groups of the current Sorla. They load automatically, and templates that read them stay
 * current.
 */
@Service()
export class GroupsFacade {
  private readonly failures = inject(FailureService);
  private readonly saves = inject(RunningSaves);
  private readonly permissions = inject(PermissionsService);
  private readonly personHash = inject(AuthInfoService).authPersonHash;
  private readonly router = inject(Router);
  private readonly service = inject(GroupsService);
  private readonly store = inject(GroupsStore);
  private readonly state = this.store.state;
  private latestLoad: Promise<void> | undefined;
  /** Resolves when the changes that the user has made so far have ended. */
  private ownChanges: Promise<unknown> | undefined;

  readonly groupsMap = computed(() => this.state().groups);
  readonly getGroupsLoaded = computed(() => this.state().loaded);
  // Together with `reload`, these two let `sl-load-status` take the facade as its source.
  readonly error = computed(() => this.state().error);
  readonly isLoading = computed(() => !this.getGroupsLoaded() && !this.error());

  /** Sorted by name. */
  readonly getAllGroups = computed(() =>
    Object.values(this.groupsMap()).sort((a, b) => compareTexts(a.name, b.name)),
  );
  /** Includes the groups that the user has asked to join. */
  readonly getMyGroups = computed(() => this.getAllGroups().filter(({ rank }) => rank));
  /** The schools of a district. */
  readonly getParentGroups = computed(() => this.getAllGroups().filter(({ isParent }) => isParent));
  readonly getMyParentGroups = computed(() => this.getParentGroups().filter(({ rank }) => rank));
  private readonly schoolCount = computed(() => this.getMyParentGroups().filter(isMember).length);
  /** The user's groups, those of their schools, and those that belong to no school. */
  readonly groupsForSchool = computed(() => {
    const schools = this.getMyParentGroups().filter(isMember);
    return this.getAllGroups().filter(
      ({ isParent, parentGroupHash, rank }) =>
        !isParent &&
        (!!rank || !parentGroupHash || schools.some(({ hash }) => hash === parentGroupHash)),
    );
  });
  /** The groups that the page of all groups lists, with the schools that the user can join. */
  readonly getAllGroupsList = computed(() => {
    if (this.permissions.hasPermission(Permission.GROUP_ALLOW_ANY_PARENT_GROUP)) {
      return this.getAllGroups();
    }
    const schools = this.getParentGroups().filter(
      group => group.rank || this.findRankAfterJoin(group),
    );
    const listed = new Set([...schools, ...this.groupsForSchool()]);
    return this.getAllGroups().filter(group => listed.has(group));
  });
  readonly canAccessAllGroups = computed(() =>
    this.permissions.hasPermission(Permission.CONTENT_GROUP_VIEWALL),
  );

  /** The `groupHash` parameter of the current route. Empty outside a group's pages. */
  readonly currentGroupHash = computed(() => {
    this.router.lastSuccessfulNavigation();
    return findGroupHash(this.router.routerState.snapshot.root) ?? '';
  });
  readonly getCurrentGroup = computed(() => this.getGroup(this.currentGroupHash()));
  readonly getCurrentGroupDetails = computed(() => this.getGroupDetails(this.currentGroupHash()));
  readonly isMemberOrOwnerOfCurrentGroup = computed(() => isMember(this.getCurrentGroup()));

  constructor() {
    effect(() => {
      if (this.store.sessionKey()) untracked(() => void this.dispatchLoadAll());
    });
    refreshOn(GROUPS_CHANGED, this);
    refreshOn(PEOPLE_CHANGED, { reload: () => this.dispatchInvalidateGroupsCollection() });
  }

  getGroup(hash: string | undefined): GroupRecord | undefined {
    const groups = this.groupsMap();
    return hash && Object.hasOwn(groups, hash) ? groups[hash] : undefined;
  }

  /** Available after `dispatchLoadGroupDetails` has loaded them. */
  getGroupDetails(hash: string): GroupDetailsRecord | undefined {
    return this.getGroup(hash) && this.state().details[hash];
  }

  /** Whether the user has one of the rights in `GROUP_RIGHTS` for the group. */
  may(right: GroupRight, group: GroupRecord | undefined): boolean {
    return !!group && GROUP_RIGHTS[right](this.permissions.actor, group);
  }

  /** Returns the rank that the user would have after joining. Undefined if they can't join. */
  findRankAfterJoin(group: GroupRecord): GroupMembershipRank | undefined {
    return findRankAfterJoin(this.permissions.actor, group, this.schoolCount());
  }

  /** Owners have to choose another owner first. */
  mayLeave(group: GroupRecord): boolean {
    return mayLeaveGroup(this.permissions.actor, group, this.schoolCount());
  }

  canPostContentToGroup(group: GroupRecord | undefined): boolean {
    return this.may('post', group);
  }

  canPostContentTypeToGroup(group: GroupRecord | undefined, permission: Permission): boolean {
    return !!group && mayPostTypeToGroup(this.permissions.actor, group, permission);
  }

  /** Waits for the groups. Rejects if loading failed and there are none from before. */
  async whenLoaded(): Promise<readonly GroupRecord[]> {
    await this.dispatchLoadAll();
    if (!this.getGroupsLoaded() && this.error()) throw this.error();
    return this.getAllGroups();
  }

  /** The schools that the user belongs to. */
  async getParentGroupHashes(): Promise<string[]> {
    const groups = await this.whenLoaded();
    return groups.filter(group => group.isParent && isMember(group)).map(({ hash }) => hash);
  }

  /** Loads the groups unless they are fresh. Never rejects: a failure is in `error`. */
  async dispatchLoadAll(): Promise<void> {
    const { loading, expires } = this.state();
    if (loading) await this.latestLoad;
    else if (expires <= Date.now()) await this.reload();
  }

  async loadGroupCollectionIfMissing(hash: string): Promise<void> {
    if (!this.getGroup(hash)) await (this.state().loading ? this.latestLoad : this.reload());
  }

  reload(): Promise<void> {
    const dispatch = this.store.dispatcher();
    dispatch(GroupsActions.loadGroupsCollection());
    const load: Promise<void> = this.fetchCurrent(() => this.service.getSorlaGroups())
      .then(
        payload => GroupsActions.loadGroupsSuccess({ payload, expiry: Date.now() + LIFETIME }),
        (error: unknown) => {
          this.failures.report(error);
          return GroupsActions.loadGroupsFailure({ payload: error });
        },
      )
      .then(outcome => (this.latestLoad === load ? dispatch(outcome) : this.latestLoad));
    return (this.latestLoad = load);
  }

  /** Every change by the user goes through here, so that no older answer undoes it. */
  trackChange<T>(change: Promise<T>): Promise<T> {
    this.ownChanges = Promise.allSettled([this.ownChanges, change]).then(() => undefined);
    return this.saves.add(change);
  }

  /** Asks again if the user has changed a group since the request. */
  private async fetchCurrent<T>(request: () => Promise<T>): Promise<T> {
    const { ownChanges } = this;
    await ownChanges;
    const answer = await request();
    return ownChanges === this.ownChanges ? answer : this.fetchCurrent(request);
  }

  /** Stores groups that arrived with another answer, such as the start-up data. */
  dispatchLoadGroupsSuccess(response: GetSorlaGroupsResponse): void {
    // It may have been requested before the user's change.
    if (this.ownChanges) {
      void this.reload();
      return;
    }
    const payload = mapAllGroupResponse(response);
    const expiry = Date.now() + LIFETIME;
    this.store.dispatcher()(GroupsActions.loadGroupsSuccess({ payload, expiry }));
  }

  /**
   * Marks the groups as old. They stay on the screen until the next `dispatchLoadAll` replaces
   * them.
   */
  dispatchInvalidateGroupsCollection(): void {
    this.store.dispatcher()(GroupsActions.invalidateGroupsCollection());
  }

  /** After a refused call: somebody else may have changed the user's rank. Never rejects. */
  async refreshRank(hash: string): Promise<void> {
    await this.dispatchLoadGroupDetails(hash).catch(this.failures.report);
  }

  /** Loads a group's member list. Rejects on failure, so it can be a resource's loader. */
  async dispatchLoadGroupDetails(hash: string): Promise<GroupDetailsRecord> {
    const dispatch = this.store.dispatcher();
    const rank = this.getGroup(hash)?.rank;
    const payload = await this.fetchCurrent(() => this.service.getDetails(hash));
    // The owner may have answered the user's request meanwhile. A change that the user is making
    // takes precedence.
    if (rank !== GroupMembershipRank.LOADING && this.getGroup(hash)?.rank === rank) {
      dispatch(GroupsActions.setRank({ hash, rank: rankIn(payload, this.personHash()) }));
    }
    const isComplete = this.may('seeMembers', this.getGroup(hash));
    dispatch(GroupsActions.putDetails({ payload, isComplete }));
    return payload;
  }
}
