import { Service, type Signal, computed, inject, linkedSignal } from '@angular/core';
import { lastValueFrom, toArray } from 'rxjs';
import { type PersonMinimal, fromPersonMinimalProto } from '#domain/person';
import type { PeopleCollectionPersonDetails } from '#generated/people_collection';
import { PeopleCollection } from '#generated/services/people_collection';
import { grpcClient } from '#wire/client';
import { SorlaFacade } from '#app/session';

type Details = PeopleCollectionPersonDetails;

/**
 * The people of the current Sorla whom somebody has asked for. What was fetched once is held, for the
 * signals that tell of it, until another Sorla is opened.
 */
@Service()
export class PeopleFacade {
  private readonly peopleCollection = grpcClient(PeopleCollection);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly held = linkedSignal<string | undefined, ReadonlyMap<string, Details>>({
    source: () => this.sorlaFacade.sorlaInfo()?.hash,
    computation: () => new Map<string, Details>(),
  });

  readonly getAllPeopleDetails = computed(() => [...this.held().values()]);

  getPersonDetails(personHash: string): Signal<Details | undefined> {
    return computed(() => this.held().get(personHash));
  }

  getPeopleByRole(roleType: string): Signal<readonly Details[]> {
    return computed(() => this.getAllPeopleDetails().filter(one => one.roleType === roleType));
  }

  /** Those people, fetched where they are not held; who doesn't exist is left out. */
  async getPeopleDetails(personHashes: readonly string[]): Promise<Details[]> {
    await this.requestFetchPeopleFromBackend(personHashes.filter(hash => !this.held().has(hash)));
    return personHashes.flatMap(hash => this.held().get(hash) ?? []);
  }

  async getPeople(personHashes: readonly string[]): Promise<PersonMinimal[]> {
    return this.mapPeopleCollectionAsPerson(await this.getPeopleDetails(personHashes));
  }

  /** By name, ID number or e-mail address. */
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
    const { person } = await this.peopleCollection.getPerson({ hash: [...personHashes] });
    this.hold(person);
  }

  async fetchPeopleByRoleTypes(roleTypes: readonly string[]): Promise<Details[]> {
    const { person } = await this.peopleCollection.getPeopleByRoles({ role: [...roleTypes] });
    return this.hold(person);
  }

  mapPeopleCollectionAsPerson(people: readonly Details[]): PersonMinimal[] {
    return people.map(({ $typeName, roleType: role, ...person }) =>
      fromPersonMinimalProto({ ...person, role }),
    );
  }

  private hold(people: Details[]): Details[] {
    this.held.update(
      held => new Map([...held, ...people.map(one => [one.personHash, one] as const)]),
    );
    return people;
  }
}
