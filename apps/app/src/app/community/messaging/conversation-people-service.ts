import { Service, computed, inject } from '@angular/core';
import type { PeopleCollectionPersonDetails } from '#generated/people_collection';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PeopleFacade } from '#app/shared/people-data/people-facade.ts';
import type { Conversation } from './conversation.ts';

export type Participant = PeopleCollectionPersonDetails;

/** Pairs conversations with the records of their participants. */
@Service()
export class ConversationPeopleService {
  private readonly people = inject(PeopleFacade);
  private readonly myHash = inject(AuthInfoService).authPersonHash;
  private readonly byHash = computed(
    () => new Map(this.people.getAllPeopleDetails().map(person => [person.personHash, person])),
  );

  /** Fetches everybody who is still missing, in one call. */
  async load(conversations: readonly Conversation[]): Promise<void> {
    const hashes = new Set(conversations.flatMap(({ participants }) => participants));
    await this.people.getPeopleDetails([...hashes]);
  }

  personOf(hash: string): Participant | undefined {
    return this.byHash().get(hash);
  }

  /** In the conversation's order, without those who have no record. */
  peopleOf(conversation: Conversation | undefined): Participant[] {
    return conversation?.participants.flatMap(hash => this.personOf(hash) ?? []) ?? [];
  }

  othersOf(conversation: Conversation | undefined): Participant[] {
    return this.peopleOf(conversation).filter(({ personHash }) => personHash !== this.myHash());
  }
}
