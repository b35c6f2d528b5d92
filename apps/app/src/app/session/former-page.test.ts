import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { expect, it, vi } from 'vitest';
import { peopleManager } from '#local-platform/people/people-manager.ts';
import { directoryCalls } from '#local-platform/sorla-manager/directory-calls.ts';
import { sorlaManager } from '#local-platform/sorla/sorla-manager.ts';
import { SorlaOpenerService } from '#app/admin/sorla-manager/sorla-opener-service.ts';
import { OutgoingCalls } from '#app/core/tabs/outgoing-calls.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { AuthService } from './auth/auth-service.ts';
import { testSession } from './testing/test-session.ts';

it.each([
  ['goes on once the next one is shown', true],
  ['restarts if it remains', false],
])('saves nothing on the former page, and %s', async (_, isOpened) => {
  await testSession([peopleManager, sorlaManager, directoryCalls]);
  await TestBed.inject(AuthService).login('mira.solberg@mapleridge.example', 'maple');
  const restart = vi.spyOn(TestBed.inject(TabSession), 'restartOnceOnline').mockResolvedValue();
  const maySave = async () => {
    const call = await TestBed.inject(OutgoingCalls).begin(true);
    call.end();
    return call.mayGoOut();
  };
  let load!: (isLoaded: boolean) => void;
  const startPage = vi.fn(() => new Promise<boolean>(resolve => (load = resolve)));
  const router = TestBed.inject(Router);
  router.resetConfig([
    { path: 'settings', children: [] },
    { path: '', pathMatch: 'full', canActivate: [startPage], children: [] },
  ]);
  await router.navigateByUrl('/settings');

  const change = TestBed.inject(SorlaOpenerService).open('fairhollow-teaching-days');
  await vi.waitFor(() => expect(startPage).toHaveBeenCalled());
  expect(await maySave()).toBe(false);
  load(isOpened);
  await change;
  expect(await maySave()).toBe(isOpened);
  expect(restart).toHaveBeenCalledTimes(isOpened ? 0 : 1);
});
