/*
 * Runs `InvitationService` against the landing manager of the local platform. The first test
 * follows a PIN from the outbox through sign-out to the choice of the region. The second one plays
 * through reloads and the expiry of the two stored copies, one in the tab and one on the device.
 * The last one covers `Landing2Service`, which takes over the data of another sign-in service.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, onTestFinished, vi } from 'vitest';
import { outbox } from '#local-platform/outbox.ts';
import { landingManager } from '#local-platform/landing/landing-manager.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { testSession } from '#app/session/testing/test-session.ts';
import { InvitationService } from './invitation-service.ts';
import { Landing2Service } from '../landing2-service.ts';

it('signs out for a valid PIN only, and goes on in its region without starting anew', async () => {
  const { regions } = await testSession([landingManager]);
  // The PIN is the first run of digits in the first message of the INTL region, so the region
  // expected at the end follows from where the message lies.
  const { text } = outbox(regions.find(({ country }) => country === 'INTL')!)[0]!;
  const auth = TestBed.inject(AuthService);
  const logout = vi.spyOn(auth, 'logout');
  const { authInfo } = TestBed.inject(AuthInfoService);
  const invitations = TestBed.inject(InvitationService);
  await auth.login('clara.whitlock@mapleridge.example', 'maple');

  // An unknown PIN returns before the sign-out is reached, so the session has to survive it.
  expect(await invitations.verifyPinOrCode('42999999')).toBeUndefined();
  expect(authInfo()).toBeDefined();

  expect(await invitations.verifyPinOrCode(/\d+/.exec(text)![0])).toMatchObject({ kind: 'pin' });
  expect(authInfo()).toBeUndefined();
  // Signing out goes through `signOutOnceSaved()`, and the spy makes sure that this path doesn't
  // end in `logout()`.
  expect(logout).not.toHaveBeenCalled();
  expect(TestBed.inject(AppCountryService).appCountry()).toBe('INTL');
});

it('keeps an invitation on the device for an hour', async () => {
  const { kept } = await testSession([landingManager]);
  const invitations = TestBed.inject(InvitationService);
  // Clears only the signal, as a reload would. The copies in the tab and on the device remain for
  // `restore()` to find.
  const afterReload = () => {
    TestBed.inject(Landing2Service).invitation.set(undefined);
    return invitations.restore();
  };
  await invitations.verifyPinOrCode(' umrms ');
  expect(await afterReload()).toMatchObject({ pinOrCode: 'UMRMS' });

  // 61 minutes are just past the lifetime of 60, so the tab's own copy has expired.
  vi.setSystemTime(Date.now() + 61 * 60 * 1000);
  onTestFinished(() => void vi.useRealTimers());
  const [[key, own]] = [...kept] as [[string, object]];
  // Another expiry marks the device's copy as that of another tab. `restore()` reads the tab's
  // expired copy first and returns undefined, but must not delete this one.
  kept.set(key, { ...own, expires: Date.now() + 1 });
  expect(await afterReload()).toBeUndefined();
  expect(kept.size, 'the invitation of another tab').toBe(1);

  // Now both copies have the same expiry, so the one on the device counts as the tab's own and is
  // deleted too.
  kept.set(key, own);
  expect(await afterReload()).toBeUndefined();
  expect(kept.size).toBe(0);
});

it.each([
  ['alex.morgan@mail.example', true],
  ['', false],
])('takes over the address "%s" of another service, locked: %s', async (email, isLocked) => {
  const { comeBackAs } = await testSession();
  await comeBackAs(email);
  const landing = TestBed.inject(Landing2Service);
  expect(landing.personalData()).toMatchObject({ firstName: 'Alex', email });
  expect(landing.emailDisabled()).toBe(isLocked);
});
