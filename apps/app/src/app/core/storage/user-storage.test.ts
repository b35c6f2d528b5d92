/*
 * Checks whose values `UserStorage` reads, keeps and deletes as the signed-in person changes.
 * Tests push claims through a subject, and each change gives later calls another key prefix in the
 * shared map.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, Subject } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import type { IdTokenClaims } from '#domain/token/id-token-claims.ts';
import { Identity } from '#platform/identity/identity.ts';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { UserStorage } from './user-storage.ts';

let kept: Map<string, unknown>;
/**
 * The methods look up `kept` at each call, so they use the new map that every test gets.
 */
const store: KeyValueStore = {
  get: key => Promise.resolve(kept.get(key)),
  set: (key, value) => Promise.resolve(void kept.set(key, value)),
  delete: key => Promise.resolve(void kept.delete(key)),
  keys: () => Promise.resolve([...kept.keys()]),
};

beforeEach(() => {
  localStorage.clear();
  // This key lacks the prefix, so clearing a person's drafts must leave it.
  kept = new Map([['other application', 1]]);
  vi.spyOn(console, 'error').mockReturnValue();
});

const claimsOf = (personHash: string): IdTokenClaims => ({
  person: { personHash, displayName: personHash },
  perms: [],
  role: 'TEACHER',
});

function storageWith(claims$: Subject<IdTokenClaims | undefined>): UserStorage {
  TestBed.configureTestingModule({
    providers: [
      { provide: Identity, useValue: { claims$ } },
      { provide: KeyValueStore, useValue: store },
    ],
  });
  return TestBed.inject(UserStorage);
}

it('waits until it is known who is here', async () => {
  kept.set('slu~clara:draft', 'Dear parents');
  const claims$ = new Subject<IdTokenClaims | undefined>();
  // The read starts before any claims have come, so it has to wait for the prefix. Without it, the
  // key would be plain `draft`, which has no value.
  const draft = storageWith(claims$).getItem('draft');
  claims$.next(claimsOf('clara'));
  expect(await draft).toBe('Dear parents');
});

it('keeps the drafts of those who sign out, and drops those of whoever is replaced', async () => {
  const claims$ = new BehaviorSubject<IdTokenClaims | undefined>(claimsOf('clara'));
  const storage = storageWith(claims$);
  await storage.setItem('draft', 1);
  claims$.next(undefined);
  claims$.next(claimsOf('dele'));
  expect(await storage.getItem('draft')).toBeNull();
  await storage.setItem('draft', 2);
  // Dele is replaced without signing out, so her value is deleted. Clara had signed out before, so
  // hers is still there.
  claims$.next(claimsOf('clara'));
  expect(await storage.getItem('draft')).toBe(1);
  // Nobody awaits the deletion that a change of person starts, hence the polling.
  await vi.waitFor(() =>
    expect([...kept.keys()]).toEqual(['other application', 'slu~clara:draft']),
  );
});

it('keeps the drafts of somebody who has signed out in another tab', async () => {
  const claims$ = new BehaviorSubject<IdTokenClaims | undefined>(claimsOf('clara'));
  const storage = storageWith(claims$);
  await storage.setItem('draft', 1);
  // This tells the tab that another tab has moved on to Dele, so the direct change of person does
  // not delete Clara's draft.
  localStorage.setItem('activePerson', 'dele');
  claims$.next(claimsOf('dele'));
  expect(await storage.getItem('draft')).toBeNull();
  claims$.next(undefined);
  claims$.next(claimsOf('clara'));
  expect(await storage.getItem('draft')).toBe(1);
});

it('prefers what the device could not keep to what it kept before', async () => {
  const storage = storageWith(new BehaviorSubject<IdTokenClaims | undefined>(claimsOf('clara')));
  await storage.setItem('draft', 'old');
  // Only this write fails. The device still has `old`, while `new` stays in memory, which is read
  // first.
  vi.spyOn(store, 'set').mockRejectedValueOnce(new Error('Quota exceeded'));
  await storage.setItem('draft', 'new');
  expect(await storage.getItem('draft')).toBe('new');
});
