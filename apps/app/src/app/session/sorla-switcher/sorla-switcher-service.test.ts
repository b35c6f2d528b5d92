import { TestBed } from '@angular/core/testing';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { directoryCalls } from '#local-platform/sorla-manager/directory-calls.ts';
import { schoolOf } from '#local-platform/region.ts';
import { peopleManager } from '#local-platform/people/people-manager.ts';
import { sorlaManager } from '#local-platform/sorla/sorla-manager.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { testSession } from '#app/session/testing/test-session.ts';
import { SorlaSwitcherService } from './sorla-switcher-service.ts';

const MIDDLE_SCHOOL = 'maple-ridge-middle-school';
const HIGH_SCHOOL = 'fairhollow-high-school';
const CONFERENCE = 'fairhollow-teaching-days';

async function setUp() {
  const beforeSettings = vi.fn<() => Promise<unknown> | undefined>();
  const beforeOpening = vi.fn<() => undefined>();
  const afterOpening = vi.fn<() => undefined>();
  const disturb: Interceptor = next => async request => {
    if (request.method.name === 'GetSorlaSettings') await beforeSettings();
    if (request.method.name === 'openSorla') beforeOpening();
    const response = await next(request);
    if (request.method.name === 'openSorla') afterOpening();
    return response;
  };
  const { regions } = await testSession([peopleManager, sorlaManager, directoryCalls], [disturb]);
  await TestBed.inject(AuthService).login('mira.solberg@mapleridge.example', 'maple');
  return {
    afterOpening,
    beforeOpening,
    beforeSettings,
    switcher: TestBed.inject(SorlaSwitcherService),
    /** The Sorla in the client, the one at the backend, and the role. */
    current: () => [
      TestBed.inject(SorlaFacade).sorlaInfo()?.hash,
      schoolOf(regions[0]!, 'mira-solberg')?.hash,
      TestBed.inject(PermissionsService).sorlaRoleType(),
    ],
  };
}

it('changes the Sorla and the role here and at the backend, or nowhere', async () => {
  const { afterOpening, beforeSettings, current, switcher } = await setUp();
  expect(await switcher.openSorla(CONFERENCE)).toBe(true);
  expect(current()).toEqual([CONFERENCE, CONFERENCE, 'ATTENDEE']);

  vi.spyOn(console, 'error').mockReturnValue();
  beforeSettings.mockRejectedValue(new ConnectError('Out of order', Code.Unavailable));
  expect(await switcher.openSorla(HIGH_SCHOOL)).toBe(false);
  expect(current()).toEqual([CONFERENCE, CONFERENCE, 'ATTENDEE']);

  afterOpening.mockImplementationOnce(() => {
    throw new TypeError('The connection was lost');
  });
  expect(await switcher.openSorla(HIGH_SCHOOL)).toBe(false);
  expect(current()).toEqual([CONFERENCE, CONFERENCE, 'ATTENDEE']);

  expect(await switcher.openSorla('somebody-elses')).toBe(false);
  await vi.waitFor(() => {
    expect(document.body.textContent).toContain('Failed to change Sorla');
  });
});

it('makes no calls before the backend is back in the Sorla that the page shows', async () => {
  const { afterOpening, beforeOpening, current, switcher } = await setUp();
  const tab = TestBed.inject(TabSession);
  vi.spyOn(console, 'error').mockReturnValue();
  const lose = () => {
    throw new TypeError('The connection was lost');
  };
  // The backend has changed the Sorla, and the first call to change it back doesn't arrive.
  afterOpening.mockImplementationOnce(lose);
  beforeOpening.mockReturnValueOnce(undefined).mockImplementationOnce(lose);
  expect(await switcher.openSorla(CONFERENCE)).toBe(false);
  expect([...current().slice(0, 2), tab.isOutdated()]).toEqual([MIDDLE_SCHOOL, CONFERENCE, true]);

  await vi.waitFor(() => expect(tab.isOutdated()).toBe(false), 5000);
  expect(current().slice(0, 2)).toEqual([MIDDLE_SCHOOL, MIDDLE_SCHOOL]);
});

it('lets a second change take the place of a slow one', async () => {
  const { beforeSettings, current, switcher } = await setUp();
  let release!: (value?: unknown) => void;
  beforeSettings.mockReturnValueOnce(new Promise(resolve => (release = resolve)));
  const slow = switcher.openSorla(HIGH_SCHOOL);
  await vi.waitFor(() => expect(beforeSettings).toHaveBeenCalled());

  expect(await switcher.openSorla(CONFERENCE)).toBe(true);
  release();
  expect(await slow).toBe(false);
  await new Promise(resolve => setTimeout(resolve, 50));
  expect(current()).toEqual([CONFERENCE, CONFERENCE, 'ATTENDEE']);
});

it('still knows the SIS and the district of a Sorla that it comes back to', async () => {
  const { switcher } = await setUp();
  const { sorlaInfo } = TestBed.inject(SorlaFacade);
  const { hash, districtId, sisSettings, sisType } = sorlaInfo()!;
  expect([districtId, sisSettings, sisType]).not.toContain(undefined);

  await switcher.openSorla(CONFERENCE);
  await switcher.openSorla(hash);
  expect(sorlaInfo()).toMatchObject({ hash, districtId, sisSettings, sisType });
});
