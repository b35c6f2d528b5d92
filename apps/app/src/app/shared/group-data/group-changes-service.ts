/*
 * Sends the user's changes to groups to the server and brings the store in line with the answers.
 * A change runs through one of four private paths: `run` for deletion, `save` for creating and
 * updating, `changeOwnRank` for the user's own membership, `storeMembers` for the member list.
 * Each hands its promise to `trackChange` of the groups facade, which makes loads that began
 * earlier ask again, so an older answer can't undo the change. Answers with a member list end in
 * `putDetails`, which stores the user's rank before the list.
 */
import { Service, inject } from '@angular/core';
import type { Action } from '@ngrx/store';
import {
  type GroupDetailsRecord,
  GroupMembershipRank,
  type GroupRecord,
  isMember,
  rankIn,
  toGroupRecord,
} from '#domain/group/group-record.ts';
import { toIModerationResult } from '#domain/moderation/moderation-result.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { ModerationFailedService } from '#app/shell/moderation/moderation-failed-service.ts';
import { toFailedModeration } from '#app/shell/moderation/failed-moderation.ts';
import { GroupActivityService } from './group-activity-service.ts';
import { GroupChangesMessages as messages } from './group-changes-messages.ts';
import { GroupsFacade } from './groups-facade.ts';
import {
  type GroupFormInputs,
  GroupsService,
  type MemberChanges,
  type SavedGroup,
  toDetailsRecord,
} from './groups-service.ts';
import { GroupsActions, GroupsStore } from './groups-store.ts';

type Dispatch = (action: Action) => void;

/**
 * Changes groups and updates the store. Methods whose names begin with "dispatch" show a failure
 * themselves and resolve to false.
 */
@Service()
export class GroupChangesService {
  private readonly activity = inject(GroupActivityService);
  private readonly failures = inject(FailureService);
  private readonly groups = inject(GroupsFacade);
  private readonly moderationFailed = inject(ModerationFailedService);
  private readonly personHash = inject(AuthInfoService).authPersonHash;
  private readonly service = inject(GroupsService);
  private readonly store = inject(GroupsStore);
  private readonly successDialog = inject(SlSuccessDialogService);

  /** Rejects on failure. Resolves to false if the group was blocked, which the user has seen. */
  createGroup(inputs: GroupFormInputs): Promise<boolean> {
    return this.save(() => this.service.createGroup(inputs), messages.CREATED);
  }

  /** Like `createGroup`. */
  updateGroup(hash: string, inputs: GroupFormInputs): Promise<boolean> {
    return this.save(() => this.service.updateGroup(hash, inputs), messages.UPDATED);
  }

  /** Removes the group from the lists at once, and restores it if the call fails. */
  dispatchDeleteGroup(group: GroupRecord): Promise<boolean> {
    // The record that the caller passed serves as the rollback, so it has to be the full one from
    // before the deletion.
    return this.run(
      messages.DELETE_FAILED,
      dispatch => {
        dispatch(GroupsActions.deleteGroup({ hash: group.hash }));
        return this.service.deleteGroup(group.hash);
      },
      GroupsActions.putGroup({ payload: group }),
    );
  }

  /** Joins a public group, or asks to join a private one. */
  dispatchRequestToJoinGroup(group: GroupRecord, noSuccessInterstitial = false): Promise<boolean> {
    return this.changeOwnRank(group, messages.JOIN_FAILED, async dispatch => {
      const { rank, details } = await this.service.join(group.hash);
      this.putDetails(dispatch, details, rank);
      if (noSuccessInterstitial) return;
      // A private group can answer with a rank that isn't yet a member's, and then the text speaks
      // of a request.
      this.successDialog.open({ text: isMember({ rank }) ? messages.JOINED : messages.REQUESTED });
    });
  }

  /**
   * The rank is cleared only once the service has confirmed. Also resolves to false if the owner
   * accepted the request first, although the user then sees a welcome instead of a failure.
   */
  dispatchCancelRequestToJoinGroup(group: GroupRecord): Promise<boolean> {
    return this.changeOwnRank(group, messages.CANCEL_FAILED, async dispatch => {
      await this.service.cancelJoin(group.hash);
      dispatch(GroupsActions.setRank({ hash: group.hash, rank: undefined }));
    });
  }

  dispatchLeaveGroup(group: GroupRecord, noSuccessInterstitial = false): Promise<boolean> {
    return this.changeOwnRank(group, messages.LEAVE_FAILED, async dispatch => {
      const details = await this.service.removeMembers(group.hash, [this.personHash()]);
      // After leaving a private group, the user doesn't receive its members any more, so count
      // here.
      const memberCount = Math.max(0, group.memberCount - 1);
      // The payload still carries the rank that the caller passed, so `putDetails` has to come
      // after it to clear the rank. A group with 12 members is stored with 11.
      dispatch(GroupsActions.putGroup({ payload: { ...group, memberCount } }));
      this.putDetails(dispatch, details, undefined);
      if (!noSuccessInterstitial) this.successDialog.open({ text: messages.LEFT });
    });
  }

  // The following methods reject on failure. They resolve to the group's members after the change.

  acceptMember(hash: string, personHash: string): Promise<GroupDetailsRecord> {
    return this.storeMembers(hash, () => this.service.acceptMember(hash, personHash));
  }

  declineMember(hash: string, personHash: string): Promise<GroupDetailsRecord> {
    return this.storeMembers(hash, () => this.service.declineMember(hash, personHash));
  }

  addMembers(hash: string, personHashes: string[]): Promise<GroupDetailsRecord> {
    return this.storeMembers(hash, () => this.service.addMembers(hash, personHashes));
  }

  removeMembers(hash: string, personHashes: string[]): Promise<GroupDetailsRecord> {
    return this.storeMembers(hash, () => this.service.removeMembers(hash, personHashes));
  }

  updateMembers(hash: string, changes: MemberChanges): Promise<GroupDetailsRecord> {
    return this.storeMembers(hash, () => this.service.updateMembers(hash, changes));
  }

  /**
   * Hands `work` the dispatcher, so that it can update the store before the answer arrives. On
   * failure it applies the rollback, shows the text and swallows the error, so callers see only
   * false.
   */
  private async run(
    failed: string,
    work: (dispatch: Dispatch) => Promise<unknown>,
    rollback?: Action,
  ): Promise<boolean> {
    const dispatch = this.store.dispatcher();
    try {
      await this.groups.trackChange(work(dispatch));
      return true;
    } catch (error) {
      if (rollback) dispatch(rollback);
      this.failures.show(failed, error);
      return false;
    }
  }

  /**
   * Catches nothing, so a failed call rejects to the caller with the store untouched. The group is
   * stored only after the answer.
   */
  private save(call: () => Promise<SavedGroup>, succeeded: string): Promise<boolean> {
    const dispatch = this.store.dispatcher();
    const work = async () => {
      const { group, groupDetails, moderationResult, contentContextHash } = await call();
      // Only an explicit false blocks. An answer without a moderation result counts as passed.
      if (moderationResult?.allPassed === false) {
        const failure = toFailedModeration(toIModerationResult(moderationResult));
        // If the user publishes the change anyway, the groups reload.
        const blocked = { ...failure, contextHash: contentContextHash };
        if ((await this.moderationFailed.show(blocked)) !== 'publish') return false;
      } else if (group) {
        const details = toDetailsRecord(group.hash, groupDetails);
        // The group goes in before its details, because `putDetails` looks it up to check the
        // user's rights. A new group wouldn't be found otherwise.
        dispatch(GroupsActions.putGroup({ payload: toGroupRecord(group) }));
        this.putDetails(dispatch, details, rankIn(details, this.personHash()));
        this.successDialog.open({ text: succeeded });
      }
      return true;
    };
    return this.groups.trackChange(work());
  }

  /**
   * Sets the rank to LOADING while the call runs and leaves the final rank to `work`. On failure
   * the earlier rank returns, and the server is asked which one holds now.
   */
  private async changeOwnRank(
    { hash }: GroupRecord,
    failed: string,
    work: (dispatch: Dispatch) => Promise<void>,
  ): Promise<boolean> {
    const { rank, isParent } = this.groups.getGroup(hash) ?? {};
    // A second request while the first still runs ends here, without a message or a call.
    if (rank === GroupMembershipRank.LOADING) return false;
    const dispatch = this.store.dispatcher();
    dispatch(GroupsActions.setRank({ hash, rank: GroupMembershipRank.LOADING }));
    try {
      await this.groups.trackChange(work(dispatch));
    } catch (error) {
      // The rank has to be restored before the refresh, which leaves a rank of LOADING alone and
      // so couldn't replace it.
      dispatch(GroupsActions.setRank({ hash, rank }));
      // This waits for the tracked changes, so it can't be part of one.
      await this.groups.refreshRank(hash);
      // The owner may have accepted the user meanwhile.
      const wasAccepted = !isMember({ rank }) && isMember(this.groups.getGroup(hash));
      // For example, PENDING before and MEMBER after the refresh means that a withdrawal came too
      // late: the user is welcomed, yet the result is false.
      if (wasAccepted) this.successDialog.open({ text: messages.JOINED });
      else this.failures.show(failed, error);
      return false;
    }
    // The schools that a person belongs to decide which groups they see.
    if (isParent) await this.groups.reload();
    return true;
  }

  private async storeMembers(
    hash: string,
    call: () => Promise<GroupDetailsRecord>,
  ): Promise<GroupDetailsRecord> {
    const dispatch = this.store.dispatcher();
    const details = await this.groups.trackChange(call()).catch((error: unknown) => {
      // The refresh isn't awaited, so the caller gets the error right away. `refreshRank` handles
      // its own failures.
      void this.groups.refreshRank(hash);
      throw error;
    });
    this.putDetails(dispatch, details, rankIn(details, this.personHash()));
    this.activity.markAnsweredRequests(details);
    return details;
  }

  private putDetails(
    dispatch: Dispatch,
    payload: GroupDetailsRecord,
    rank: GroupMembershipRank | undefined,
  ): void {
    // The rank goes first, because the right to see the members is judged on the stored group,
    // whose rank this may change.
    dispatch(GroupsActions.setRank({ hash: payload.hash, rank }));
    const isComplete = this.groups.may('seeMembers', this.groups.getGroup(payload.hash));
    dispatch(GroupsActions.putDetails({ payload, isComplete }));
  }
}
