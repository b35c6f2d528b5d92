/*
 * Reads and sends the invitations to a challenge, and passes two things between screens: news of
 * successful invitations, and people chosen before their challenge exists. The calls to the server
 * don't announce anything themselves, so the caller has to call `emitChallengeInviteSuccess`
 * afterwards.
 */
import { Service } from '@angular/core';
import { Subject } from 'rxjs';
import type { ChallengeInvitePerson } from '#generated/challenge';
import { Challenge } from '#generated/services/challenge';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { sessionSignal } from '#app/session/session-key.ts';

/**
 * Both counts are optional, so a subscriber must cope with a change that names only the challenge.
 */
interface InvitationChange {
  readonly challengeContextHash: string;
  readonly invitePeopleCount?: number;
  readonly inviteResponseCount?: number;
}

/** The invitations to a challenge. */
@Service()
export class ChallengeInvitesService {
  private readonly client = grpcClient(Challenge);
  /**
   * A plain subject replays nothing: whoever subscribes later misses earlier changes.
   */
  private readonly inviteSuccess = new Subject<InvitationChange>();
  private readonly tempPeople = sessionSignal<readonly string[]>(() => []);

  readonly onChallengeInviteSuccess = this.inviteSuccess.asObservable();

  async fetchChallengeInvites(contextHash: string): Promise<ChallengeInvitePerson[]> {
    const query = { case: 'contentContextHash', value: contextHash } as const;
    return (await this.client.getInvitedPeople({ query })).person;
  }

  /** Resolves to the people who were not invited because they can't open the challenge. */
  async invitePeopleToChallenge(
    contentContextHash: string,
    invitedPersonHash: readonly string[],
  ): Promise<readonly string[]> {
    const request = { contentContextHash, invitedPersonHash: [...invitedPersonHash] };
    return (await this.client.invitePeople(request)).uninvitedPersonHash;
  }

  emitChallengeInviteSuccess(change: InvitationChange): void {
    this.inviteSuccess.next(change);
  }

  /** Keeps the people to invite until their challenge has been created. */
  storeTempChallengeInvitesPeople(personHashes: readonly string[]): void {
    this.tempPeople.set(personHashes);
  }

  /**
   * Reading also empties the list, so the same people aren't invited to the next challenge too. A
   * second call returns an empty list.
   */
  consumeTempChalengeInvitesPeople(): readonly string[] {
    const people = this.tempPeople();
    this.tempPeople.set([]);
    return people;
  }
}
