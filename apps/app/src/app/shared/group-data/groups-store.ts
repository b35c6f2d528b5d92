import { Service, computed, inject } from '@angular/core';
import {
  type Action,
  Store,
  createActionGroup,
  createFeature,
  createReducer,
  emptyProps,
  on,
  props,
} from '@ngrx/store';
import {
  type GroupDetailsRecord,
  type GroupMembershipRank,
  type GroupRecord,
  memberCount,
} from '#domain/group/group-record.ts';
import { injectSessionKey } from '#app/session/session-key.ts';

export const GroupsActions = createActionGroup({
  source: 'GroupCollection',
  events: {
    'Start Session': props<{ sessionKey: string }>(),
    'Load Groups Collection': emptyProps(),
    'Load Groups Success': props<{ payload: readonly GroupRecord[]; expiry: number }>(),
    'Load Groups Failure': props<{ payload: unknown }>(),
    'Invalidate Groups Collection': emptyProps(),
    'Put Group': props<{ payload: GroupRecord }>(),
    'Delete Group': props<{ hash: string }>(),
    'Set Rank': props<{ hash: string; rank: GroupMembershipRank | undefined }>(),
    /** `isComplete` is false if the backend has left members out, so that they can't be counted. */
    'Put Details': props<{ payload: GroupDetailsRecord; isComplete: boolean }>(),
  },
});

interface GroupsState {
  /** Identifies the person and Sorla to which this state belongs. */
  readonly sessionKey: string;
  readonly groups: Readonly<Record<string, GroupRecord>>;
  readonly details: Readonly<Record<string, GroupDetailsRecord>>;
  readonly loaded: boolean;
  readonly loading: boolean;
  readonly error: unknown;
  /** When the collection becomes stale, in milliseconds since the epoch. */
  readonly expires: number;
}

const empty: GroupsState = {
  sessionKey: '',
  groups: {},
  details: {},
  loaded: false,
  loading: false,
  error: undefined,
  expires: 0,
};

const put = (state: GroupsState, group: GroupRecord): GroupsState => ({
  ...state,
  groups: { ...state.groups, [group.hash]: group },
});

function change(state: GroupsState, hash: string, changes: Partial<GroupRecord>): GroupsState {
  const group = state.groups[hash];
  return group ? put(state, { ...group, ...changes }) : state;
}

const groupsFeature = createFeature({
  name: 'groups',
  reducer: createReducer<GroupsState>(
    empty,
    on(GroupsActions.startSession, (_, { sessionKey }) => ({ ...empty, sessionKey })),
    on(GroupsActions.loadGroupsCollection, state => ({
      ...state,
      loading: true,
      error: undefined,
    })),
    on(GroupsActions.loadGroupsSuccess, (state, { payload, expiry }) => ({
      ...state,
      groups: Object.fromEntries(payload.map(group => [group.hash, group])),
      loaded: true,
      loading: false,
      error: undefined,
      expires: expiry,
    })),
    on(GroupsActions.loadGroupsFailure, (state, { payload }) => ({
      ...state,
      loading: false,
      error: payload,
      expires: 0,
    })),
    on(GroupsActions.invalidateGroupsCollection, state => ({ ...state, expires: 0 })),
    on(GroupsActions.putGroup, (state, { payload }) => put(state, payload)),
    on(GroupsActions.deleteGroup, (state, { hash }) => {
      const { [hash]: _, ...groups } = state.groups;
      return { ...state, groups };
    }),
    on(GroupsActions.setRank, (state, { hash, rank }) => change(state, hash, { rank })),
    on(GroupsActions.putDetails, (state, { payload, isComplete }) => ({
      ...change(state, payload.hash, isComplete ? { memberCount: memberCount(payload) } : {}),
      details: { ...state.details, [payload.hash]: payload },
    })),
  ),
});

/**
 * The `groups` slice. It is added to the store on first use, so the first page doesn't load its
 * code.
 */
@Service()
export class GroupsStore {
  private readonly store = inject(Store);
  private readonly stored = this.store.selectSignal(groupsFeature.selectGroupsState);
  readonly sessionKey = injectSessionKey();

  /** Empty if the stored groups belong to an earlier person or Sorla. */
  readonly state = computed(() =>
    this.stored().sessionKey === this.sessionKey() ? this.stored() : empty,
  );

  constructor() {
    this.store.addReducer(groupsFeature.name, groupsFeature.reducer);
  }

  /**
   * Call this before a request. The returned function drops actions after the person or the Sorla
   * has changed.
   */
  dispatcher(): (action: Action) => void {
    const sessionKey = this.sessionKey();
    return action => {
      if (sessionKey !== this.sessionKey()) return;
      if (sessionKey !== this.stored().sessionKey) {
        this.store.dispatch(GroupsActions.startSession({ sessionKey }));
      }
      this.store.dispatch(action);
    };
  }
}
