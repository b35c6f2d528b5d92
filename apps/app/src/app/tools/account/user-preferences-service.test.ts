/*
 * Runs the preferences service in a signed-in test session and checks which value it shows while
 * calls overlap, fail, lose their answer or outlive the session. Interceptors sit between the
 * client and the backend, where a test can reject a request, delay an answer or change it. The
 * tests share one helper that signs in and fetches first, so they start from loaded values.
 */
import { TestBed } from '@angular/core/testing';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { testSession } from '#app/session/testing/test-session.ts';
import { userPreferences } from '#local-platform/session/user-preferences.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { UserPreferencesService } from './user-preferences-service.ts';

const signIn = (name: string) =>
  TestBed.inject(AuthService).login(`${name}@mapleridge.example`, 'maple');

/**
 * Signing in comes before the fetch because the service keeps its state per session. The
 * interceptors are in place from the start, so a test that wants a failure later on has to switch
 * it on with a flag.
 */
async function openPreferences(interceptors: Interceptor[] = []) {
  await testSession([userPreferences], interceptors);
  await signIn('theo.lindqvist');
  const service = TestBed.inject(UserPreferencesService);
  await service.fetch();
  return service;
}

it('applies a change and a reset, also to direct messages', async () => {
  const service = await openPreferences();
  const { dmPersonalPreference } = TestBed.inject(AuthInfoService);
  await service.updatePreference('directMessaging', false);
  expect([service.getPreferencesValue('directMessaging'), dmPersonalPreference()]).toEqual([
    false,
    false,
  ]);
  await service.resetPreferences();
  expect([service.getPreferencesValue('directMessaging'), dmPersonalPreference()]).toEqual([
    true,
    true,
  ]);
});

it('shows the last of several choices, and the saved one after a failure', async () => {
  let isOffline = false;
  // The flag is read for each request, so the first fetch gets through and calls start to fail
  // once it is set.
  const service = await openPreferences([
    next => request => (isOffline ? Promise.reject(new Error('No connection')) : next(request)),
  ]);
  const value = () => service.getPreferencesValue('emailNotifications');
  // None of the three is awaited yet. The second one saves true along the way, but the third
  // choice, false, hides that until it is saved itself, so the loop sees false at each step.
  const first = service.updatePreference('emailNotifications', false);
  const second = service.updatePreference('emailNotifications', true);
  const third = service.updatePreference('emailNotifications', false);
  for (const update of [first, second, third]) {
    expect(value()).toBe(false);
    await update;
  }
  isOffline = true;
  const refused = service.updatePreference('emailNotifications', true);
  // The choice shows before the call has an outcome. Once the call is refused, the choice is
  // dropped and the saved false appears again.
  expect(value()).toBe(true);
  await expect(refused).rejects.toThrow();
  expect(value()).toBe(false);
});

it('shows what is saved after a lost answer, and keeps a later choice', async () => {
  const value = () => service.getPreferencesValue('emailNotifications');
  let isLost = true;
  const service = await openPreferences([
    next => async request => {
      // The backend has already handled the request when the error is thrown below, so the change
      // is saved there although the client sees a failure.
      const response = await next(request);
      const { localName } = request.method;
      if (localName === 'update' && isLost) throw new ConnectError('', Code.DeadlineExceeded);
      // A slow answer, which is older than the later choice.
      if (localName === 'get') await new Promise(resolve => setTimeout(resolve, 50));
      return response;
    },
  ]);
  await expect(service.updatePreference('emailNotifications', false)).rejects.toThrow();
  // The client falls back to the last value it knows, true, while the backend holds false. The
  // reload then brings the two together.
  expect(value()).toBe(true);
  await TestBed.inject(StreamManager).restartAllStreams();
  expect(value()).toBe(false);

  await expect(service.updatePreference('emailNotifications', false)).rejects.toThrow();
  isLost = false;
  // The reload isn't awaited, so its slow answer, still false, overlaps with the new choice of
  // true. The service queues reloads and updates in one chain, which keeps the older answer from
  // winning.
  const reload = TestBed.inject(StreamManager).restartAllStreams();
  await Promise.resolve();
  await service.updatePreference('emailNotifications', true);
  await reload;
  expect(value()).toBe(true);
});

it('keeps a saved choice that the answer leaves out', async () => {
  const service = await openPreferences([
    next => async request => {
      const response = await next(request);
      if (request.method.localName === 'update') {
        // With no values in the answer there is nothing to merge, so the result depends on the
        // service storing the sent value itself.
        Object.assign(response.message, { updatedUserPreferences: undefined });
      }
      return response;
    },
  ]);
  // The service reports an answer without a value as a failure, so console errors are silenced
  // here.
  vi.spyOn(console, 'error').mockReturnValue();
  await service.updatePreference('emailNotifications', false);
  expect(service.getPreferencesValue('emailNotifications')).toBe(false);
});

it('keeps the preferences of one person from the next', async () => {
  const service = await openPreferences();
  // Left pending on purpose, so that it settles only after the next person has signed in.
  const late = service.updatePreference('directMessaging', false);
  await TestBed.inject(AuthService).signOut();
  await signIn('mei.tanaka');
  // Signing out may make the call fail or not, and the checks below must hold in both cases.
  await late.catch(() => undefined);
  // The new session has its own state, which is empty until its first fetch.
  expect(service.userPreferences()).toEqual([]);
  expect(TestBed.inject(AuthInfoService).dmPersonalPreference()).toBe(true);
  await service.fetch();
  expect(service.getPreferencesValue('directMessaging')).toBe(true);
});
