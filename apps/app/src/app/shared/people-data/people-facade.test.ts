import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { sorlaFeature } from '#app/session/sorla-store.ts';
import { peopleCollection } from '#local-platform/people/people-collection.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { PEOPLE_CHANGED } from './people-changed.ts';
import { PeopleFacade } from './people-facade.ts';

it('shows the new name of a renamed person, and drops a deleted one', async () => {
  const { transport, school } = testPlatform([peopleCollection], { caller: 'grace-thornbury' });
  TestBed.configureTestingModule({
    providers: [
      provideStore({ [sorlaFeature.name]: sorlaFeature.reducer }),
      { provide: GRPC_TRANSPORT, useValue: transport },
    ],
  });
  const facade = TestBed.inject(PeopleFacade);
  const hashes = [...school.people.keys()].filter(hash => hash !== 'grace-thornbury').slice(0, 3);
  await facade.getPeopleDetails(hashes);
  const shown = facade.getPersonDetails(hashes[0]!);

  for (const hash of hashes)
    school.people.set(hash, { ...school.people.get(hash)!, lastName: 'Berg' });
  school.people.delete(hashes[2]!);
  await TestBed.inject(StreamManager).restartStreams(PEOPLE_CHANGED);

  await vi.waitFor(() => expect(shown()?.lastName).toBe('Berg'));
  const people = await facade.getPeopleDetails(hashes);
  expect(people.map(({ lastName }) => lastName)).toEqual(['Berg', 'Berg']);
});
