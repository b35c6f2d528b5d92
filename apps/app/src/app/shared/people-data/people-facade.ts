import { Service, type Signal, computed, inject, linkedSignal } from '@angular/core';
import { lastValueFrom, toArray } from 'rxjs';
import { type PersonMinimal, fromPersonMinimalProto } from '#domain/person/person-minimal.ts';
import type { PeopleCollectionPersonDetails } from '#generated/people_collection';
import { PeopleCollection } from '#generated/services/people_collection';
import { FailureService } from '#ui/failure/failure-service.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { PEOPLE_CHANGED } from './people-changed.ts';

type Details = PeopleCollectionPersonDetails;

/**
 * Looks up people of the current Sorla. They stay cached until they change or another Sorla opens.
 */
@Service()
export class PeopleFacade {
  private readonly peopleCollection = grpcClient(PeopleCollection);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly failures = inject(FailureService);
  private readonly sorlaHash = computed(() => this.sorlaFacade.sorlaInfo()?.hash);
  private readonly held = linkedSignal<string | undefined, ReadonlyMap<string, Details>>({
    source: this.sorlaHash,
    computation: () => new Map<string, Details>(),
  });

  /** Cached people who may have changed. They stay visible until they have been fetched again. */
  private stale = new Set<string>();
  /**
   * People who are shown by a signal of `getPersonDetails`. Nothing else would fetch them again.
   */
  private readonly watched = new Set<string>();

  readonly getAllPeopleDetails = computed(() => [...this.held().values()]);

  constructor() {
    refreshOn(PEOPLE_CHANGED, { reload: () => this.markStale() });
  }

  getPersonDetails(personHash: string): Signal<Details | undefined> {
    this.watched.add(personHash);
    return computed(() => this.held().get(personHash));
  }

  getPeopleByRole(roleType: string): Signal<readonly Details[]> {
    return computed(() => this.getAllPeopleDetails().filter(one => one.roleType === roleType));
  }

  /** Fetches the people who are missing or stale. Unknown hashes are left out of the result. */
  async getPeopleDetails(personHashes: readonly string[]): Promise<Details[]> {
    const missing = personHashes.filter(hash => !this.held().has(hash) || this.stale.has(hash));
    await this.requestFetchPeopleFromBackend(missing);
    return personHashes.flatMap(hash => this.held().get(hash) ?? []);
  }

  async getPeople(personHashes: readonly string[]): Promise<PersonMinimal[]> {
    return this.mapPeopleCollectionAsPerson(await this.getPeopleDetails(personHashes));
  }

  /** Searches by name, ID number or e-mail address. */
  async searchPeople(text: string): Promise<PersonMinimal[]> {
    return this.mapPeopleCollectionAsPerson(await this.makePeopleSearchRequest(text));
  }

  async makePeopleSearchRequest(text: string): Promise<Details[]> {
    const found = this.peopleCollection.searchPeopleCollection({ filter: text });
    const answers = await lastValueFrom(found.pipe(toArray()));
    return this.hold(answers.flatMap(({ person }) => person ?? []));
  }

  async requestFetchPeopleFromBackend(personHashes: readonly string[]): Promise<void> {
    if (!personHashes.length) return;
    const { stale } = this;
    const { person } = await this.peopleCollection.getPerson({ hash: [...personHashes] });
    // A change during the call replaces this set, so its people stay marked as stale.
    for (const hash of personHashes) stale.delete(hash);
    this.hold(person, personHashes);
  }

  async fetchPeopleByRoleTypes(
    roleTypes: readonly string[],
    canGrantHallPass = false,
  ): Promise<Details[]> {
    const { person } = await this.peopleCollection.getPeopleByRoles({
      role: [...roleTypes],
      canGrantHallPass,
    });
    return this.hold(person);
  }

  mapPeopleCollectionAsPerson(people: readonly Details[]): PersonMinimal[] {
    return people.map(({ $typeName, roleType: role, ...person }) =>
      fromPersonMinimalProto({ ...person, role }),
    );
  }

  private markStale(): void {
    this.stale = new Set(this.held().keys());
    const shown = [...this.watched].filter(hash => this.stale.has(hash));
    this.requestFetchPeopleFromBackend(shown).catch(this.failures.report);
  }

  /** Stores the people, and removes those in `requested` whom the backend no longer returns. */
  private hold(people: Details[], requested: readonly string[] = []): Details[] {
    const held = new Map(this.held());
    for (const hash of requested) held.delete(hash);
    for (const person of people) held.set(person.personHash, person);
    this.held.set(held);
    return people;
  }
}
