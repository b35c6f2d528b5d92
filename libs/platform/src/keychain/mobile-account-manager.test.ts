import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { AppRuntimeService } from '../device/app-runtime-service.ts';
import { MobileAccountManager } from './mobile-account-manager.ts';

/** The keychain plugin of the phone shell, with one entry at most. */
function fakeKeychain() {
  let entry: { email: string; password: string } | undefined;
  const answer = (value: string | undefined) => (key: string) => Promise.resolve({ [key]: value });
  return {
    initWithKey: () => Promise.resolve(),
    getUserAccount: (key: string) => answer(entry?.email)(key),
    getPassword: (key: string) => answer(entry?.password)(key),
    setAccount: vi.fn((_service: string, _account: string, email: string, password: string) => {
      if (entry && entry.email !== email) return Promise.reject(new Error('Duplicate entry'));
      entry = { email, password };
      return Promise.resolve();
    }),
    updatePassword: vi.fn((_service: string, _account: string, password: string) => {
      entry = { email: entry!.email, password };
      return Promise.resolve();
    }),
    removeAccount: () => Promise.resolve((entry = undefined)),
  };
}

function setUp(isIos: boolean) {
  const keychain = fakeKeychain();
  vi.stubGlobal('AccountManager', keychain);
  const runtime = { isNativeApp: () => isIos, ready: () => Promise.resolve() };
  TestBed.configureTestingModule({
    providers: [{ provide: AppRuntimeService, useValue: runtime }],
  });
  return { keychain, accounts: TestBed.inject(MobileAccountManager) };
}

afterEach(() => vi.unstubAllGlobals());

it('keeps the credentials of one person on iOS', async () => {
  const { keychain, accounts } = setUp(true);
  expect(await accounts.getCredentials()).toBeUndefined();

  await accounts.saveCredentials({ email: 'dele@maple.example', password: 'oak' });
  await accounts.saveCredentials({ email: 'dele@maple.example', password: 'elm' });
  expect(keychain.updatePassword).toHaveBeenCalledOnce();
  expect(await accounts.getCredentials()).toEqual({ email: 'dele@maple.example', password: 'elm' });

  await accounts.saveCredentials({ email: 'mira@maple.example', password: 'fir' });
  expect(await accounts.getCredentials()).toEqual({ email: 'mira@maple.example', password: 'fir' });

  await accounts.removeCredentials();
  expect(await accounts.getCredentials()).toBeUndefined();
});

it('keeps nothing elsewhere', async () => {
  const { keychain, accounts } = setUp(false);
  await accounts.saveCredentials({ email: 'dele@maple.example', password: 'oak' });
  expect(await accounts.getCredentials()).toBeUndefined();
  expect(keychain.setAccount).not.toHaveBeenCalled();
});
