import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { createRouterTransport } from '@connectrpc/connect';
import { BehaviorSubject, Subject } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { UserPreferences } from '#generated/services/user_preferences';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import type { DialogWelcomeData } from './dialog-welcome-component.ts';
import { FtueService } from './ftue-service.ts';

const person = signal<object | undefined>(undefined);
const ftueMarkSeen = vi.fn<(request: { key: string }) => object>();
/** The title of the first step of each dialog that was opened. */
let greetings: string[];
let dialog: { closed: Subject<void>; close: () => void };

const openDialog = (_: unknown, { data }: { data: DialogWelcomeData }) => {
  greetings.push(data.steps[0]!.title);
  const closed = new Subject<void>();
  dialog = { closed, close: () => closed.next() };
  return dialog;
};

function signIn(
  role: SorlaRoleType,
  { ftueScreens = [] as readonly string[], modulesOff = [] as readonly string[] } = {},
) {
  const provide = (token: unknown, useValue: unknown) => ({ provide: token, useValue });
  const transport = createRouterTransport(({ service }) =>
    service(UserPreferences, { ftueMarkSeen }),
  );
  TestBed.configureTestingModule({
    providers: [
      provide(GRPC_TRANSPORT, transport),
      provide(OverlayHost, { openDialog }),
      provide(Router, { url: '/hall-pass', events: new BehaviorSubject({}) }),
      provide(AuthInfoService, {
        authInfo: person,
        hasAuthResponse: () => !!person(),
        ftueScreens: () => person() && ftueScreens,
      }),
      provide(PermissionsService, { sorlaRoleType: () => role, hasPermission: () => true }),
      provide(SorlaFacade, {
        sorlaInfo: () => ({ name: 'Oak School' }),
        getModuleEnabled: (key: string) => !modulesOff.includes(key),
        getSetting: (key: string) => key !== 'FEATURE_DISTRICT_ENABLED',
      }),
    ],
  });
  person.set({});
  TestBed.inject(FtueService).startup();
  return settle();
}

async function settle(): Promise<void> {
  TestBed.tick();
  await new Promise(resolve => setTimeout(resolve));
}

beforeEach(() => {
  greetings = [];
  ftueMarkSeen.mockReset().mockReturnValue({});
  vi.spyOn(console, 'error').mockReturnValue();
});

it('shows one screen after the other, even if the backend cannot be reached', async () => {
  ftueMarkSeen.mockImplementation(() => {
    throw new Error('offline');
  });
  await signIn('STUDENT');
  expect(greetings).toEqual(['Welcome to Oak School']);
  dialog.close();
  await settle();
  expect(greetings).toEqual(['Welcome to Oak School', 'RECEIVE A PRAISE OR GUIDANCE']);
  dialog.close();
  await settle();
  expect(greetings).toHaveLength(2);
  expect(ftueMarkSeen.mock.calls.map(([{ key }]) => key)).toEqual(['WELCOME_FTUE', 'WHATS_NEW']);
});

it.each([
  ['OWNER', { ftueScreens: ['WELCOME_FTUE'] }, ['PBIS TRACKING']],
  ['PARENT', { ftueScreens: ['WELCOME_FTUE'] }, []],
  ['READ_ONLY', {}, []],
  ['TEACHER', { modulesOff: ['communityEnabled'] }, []],
  ['TEACHER', { ftueScreens: ['WELCOME_FTUE'], modulesOff: ['trackingEnabled'] }, []],
] as const)('greets %s with %j: %j', async (role, options, expected) => {
  await signIn(role, options);
  expect(greetings).toEqual(expected);
});

it('closes when the person signs out', async () => {
  await signIn('TEACHER');
  person.set(undefined);
  await settle();
  expect(dialog.closed.observed).toBe(false);
  expect(greetings).toHaveLength(1);
  expect(ftueMarkSeen).not.toHaveBeenCalled();
});
