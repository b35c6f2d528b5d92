import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { createRouterTransport } from '@connectrpc/connect';
import { createAsyncIterable } from '@connectrpc/connect/protocol';
import { provideStore } from '@ngrx/store';
import { expect, it } from 'vitest';
import { PeopleCollection } from '#generated/services/people_collection';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { sorlaFeature } from '#app/session/sorla-store.ts';
import { searchSchool } from './school-search.ts';

it('finds students, but no staff and nobody who was archived', async () => {
  // The local platform leaves out archived people by itself.
  const transport = createRouterTransport(({ service }) =>
    service(PeopleCollection, {
      searchPeopleCollection: () =>
        createAsyncIterable([
          { person: { personHash: 'rania', roleType: 'STUDENT' } },
          { person: { personHash: 'malik', roleType: 'STUDENT', archived: true } },
          { person: { personHash: 'clara', roleType: 'TEACHER' } },
        ]),
    }),
  );
  TestBed.configureTestingModule({
    providers: [
      provideStore({ [sorlaFeature.name]: sorlaFeature.reducer }),
      { provide: GRPC_TRANSPORT, useValue: transport },
    ],
  });
  const found = TestBed.runInInjectionContext(() => searchSchool(signal('a')));
  await expect.poll(() => found.value()?.map(one => one.personHash)).toEqual(['rania']);
});
