/*
 * Follows `GradesService` through a visit that starts offline, a successful retry and a change of
 * Sorla. Storage is a stub that returns the same kept grades throughout, and the fetch is a mock
 * whose answer changes between the steps.
 */
import { TestBed } from '@angular/core/testing';
import { provideState, provideStore } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import type { SorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { sorlaFeature } from '#app/session/sorla-store.ts';
import { GradesService } from './grades-service.ts';
import { SorlaService } from './sorla-service.ts';

it('has the grades of the current Sorla only, and those of the last visit without a connection', async () => {
  // Belongs to the first Sorla only, so it must not show up after the second one is opened.
  const kept = { sorlaHash: 'maple-ridge', grades: ['6', '7', '8'] };
  const readSorlaGradeOptions = vi.fn().mockRejectedValue(new Error('offline'));
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideState(sorlaFeature),
      { provide: KeyValueStore, useValue: { set: () => Promise.resolve() } },
      { provide: SorlaService, useValue: { readSorlaGradeOptions } },
      {
        provide: UserStorage,
        useValue: { getItem: () => Promise.resolve(kept), setItem: () => Promise.resolve() },
      },
    ],
  });
  const open = (hash: string) =>
    TestBed.inject(SorlaFacade).setSorlaSettings({ hash } as SorlaMinimal);
  const service = TestBed.inject(GradesService);
  const { grades } = service;

  await open('maple-ridge');
  await vi.waitFor(() => expect(grades()).toEqual(['6', '7', '8']));

  readSorlaGradeOptions.mockResolvedValue(['7', '8']);
  // The fetched grades now take precedence over the kept ones, which still include 6.
  service.reload();
  await vi.waitFor(() => expect(grades()).toEqual(['7', '8']));

  readSorlaGradeOptions.mockResolvedValue(['9', '10']);
  await open('oak-hill');
  // Lets the resources notice the new hash. Their loaders haven't finished yet, so the list must
  // be empty instead of showing the former Sorla's grades.
  TestBed.tick();
  expect(grades()).toEqual([]);
  await vi.waitFor(() => expect(grades()).toEqual(['9', '10']));
});
