/*
 * Tests `CreateSorlaService` against an in-memory backend that streams chosen answers and may then
 * break off. The `createSorla` helper sets up the services around it as fakes, runs one creation
 * and returns its promise. The mocks and the recorded request are shared by the tests, so the
 * mocks are reset before each one.
 */
import { TestBed } from '@angular/core/testing';
import { Code, ConnectError, createRouterTransport } from '@connectrpc/connect';
import { beforeEach, expect, it, vi } from 'vitest';
import type { CreateSorlaRequest } from '#generated/landing';
import { LandingManager } from '#generated/services/landing_manager';
import { Identity } from '#platform/identity/identity.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { AccountService } from '#app/session/auth/account-service.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { SsoService } from '#app/session/auth/sso-service.ts';
import { ActiveCampaignStageService } from './active-campaign-stage-service.ts';
import { CreateSorlaService } from './create-sorla-service.ts';
import { Landing2Service } from '../landing2-service.ts';

const details = { case: 'sorlaDetails' as const, value: { sorlaHash: 'oak' } };
const auth = { case: 'creatorAuth' as const, value: { customAuthToken: 'token' } };

const setAppCountry = vi.fn();
const signInWithCustomToken = vi.fn();
const applyImages = vi.fn();
const createdSorlaStage = vi.fn();
/**
 * The last request that reached the backend, kept so that a test can look at its credentials.
 */
let asked: CreateSorlaRequest | undefined;

/** A backend that sends these answers, and then fails if `fails` is set. */
function createSorla(answers: readonly (typeof details | typeof auth)[], fails = false) {
  const transport = createRouterTransport(({ service }) => {
    service(LandingManager, {
      async *createSorla(request) {
        asked = request;
        for (const progressResponses of answers) yield await Promise.resolve({ progressResponses });
        // Comes after the answers, so the client has already received them when the stream breaks.
        if (fails) throw new ConnectError('Gone', Code.Unavailable);
      },
    });
  });
  const landing = {
    personalData: () => ({ firstName: 'Ada', lastName: 'Quill', email: 'ada@mail.example' }),
    sorlaData: () => ({ sorlaName: 'Oak School', place: { placeId: 'oak', country: 'CA' } }),
    applyImages,
    password: () => 'maple-1234',
    emailVerificationCode: () => '1234',
  };
  // Runs the given sign-in at once and passes its result on, so the calls to `Identity` and
  // `AuthService` inside it are really made.
  const accountService = { signInNewMember: (signIn: () => unknown) => signIn() };
  const provide = (token: unknown, useValue: unknown) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(GRPC_TRANSPORT, transport),
      provide(Landing2Service, landing),
      provide(AccountService, accountService),
      provide(ActiveCampaignStageService, { createdSorlaStage }),
      provide(AnalyticsService, { sendSorlaCreatedEvent: vi.fn() }),
      provide(AppCountryService, { setAppCountry }),
      provide(AuthService, { verifyIdToken: () => ({ success: true }) }),
      provide(Identity, { signInWithCustomToken }),
      provide(SsoService, {}),
    ],
  });
  return TestBed.inject(CreateSorlaService).createSorla();
}

beforeEach(() => {
  // Also drops implementations, such as the rejected sign-in set by the last test. The console is
  // silenced after this, since the reset would undo it.
  vi.resetAllMocks();
  vi.spyOn(console, 'error').mockReturnValue();
});

it('creates the Sorla in the region of its place, and signs its creator in', async () => {
  expect(await createSorla([details, auth])).toBe(true);
  // The place has the country code 'CA', which maps to the Canadian region.
  expect(setAppCountry).toHaveBeenCalledWith('CAN');
  // The faked `SsoService` has no detached identity, so the service falls back to the password and
  // the code.
  expect(asked?.creatorUserCreds.value).toMatchObject({ emailVerificationCode: '1234' });
  expect(createdSorlaStage).toHaveBeenCalledWith('oak', 'Oak School', 'oak');
  expect(applyImages).toHaveBeenCalledWith('CreateSorlaFlow');
});

it('fails only while there is no Sorla', async () => {
  // The stream fails before any answer, so nothing was created and the error reaches the caller.
  await expect(createSorla([], true)).rejects.toThrow('Gone');
  // A test module can't be configured again once a service was injected from it, and the helper
  // does both on each call.
  TestBed.resetTestingModule();
  // The Sorla was announced before the failure, so the call resolves. Without a token the creator
  // can't be signed in, hence false.
  expect(await createSorla([details], true)).toBe(false);
  TestBed.resetTestingModule();
  signInWithCustomToken.mockRejectedValue(new Error('offline'));
  // Here both answers arrive, and only the sign-in fails. That must not look like a failed
  // creation.
  expect(await createSorla([details, auth])).toBe(false);
  expect(applyImages).not.toHaveBeenCalled();
});
