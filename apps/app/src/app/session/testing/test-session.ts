/*
 * Builds a session for unit tests in which the app's own stores, effects and start-up code run
 * against in-memory regions of the local platform. A call passes the token interceptor and then
 * the test's interceptors, and reaches the region that the app's country currently selects. A
 * stubbed fetch exchanges sign-in tokens for ID tokens. The providers must be configured before
 * startSession runs, which comes last; after that a test can sign in or use comeBackAs.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, withRouterConfig } from '@angular/router';
import { type Interceptor, type Transport, createRouterTransport } from '@connectrpc/connect';
import { provideEffects } from '@ngrx/effects';
import { provideState, provideStore } from '@ngrx/store';
import { onTestFinished, vi } from 'vitest';
import { Documents } from '#platform/documents/documents.ts';
import { Identity } from '#platform/identity/identity.ts';
import type { SsoIdentity } from '#platform/identity/sso-sign-in.ts';
import { createIdentity } from '#platform/identity/create-identity.ts';
import { FirebaseMessaging } from '#platform/push/firebase-messaging.ts';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { identifyCaller } from '#local-platform/caller.ts';
import { clock } from '#local-platform/clock.ts';
import { issueIdToken } from '#local-platform/session/issue-id-token.ts';
import { type PlatformService, registerServices } from '#local-platform/platform-service.ts';
import { type Region, memberOf } from '#local-platform/region.ts';
import { seedRegions } from '#local-platform/seed/seed-regions.ts';
import { loginManager } from '#local-platform/session/login-manager.ts';
import { readToken, writeToken } from '#local-platform/tokens.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { ENVIRONMENT_CONFIG } from '#app/core/config/environment-config.ts';
import { REGION_TRANSPORT } from '#app/core/regions/regions-service.ts';
import { provideSignInAgain } from '#app/session/auth/provide-sign-in-again.ts';
import { SORLA_CHOICE } from '#app/session/sorla-choice.ts';
import { authEffects } from '#app/session/auth-effects.ts';
import { authFeature } from '#app/session/auth-store.ts';
import { sorlaEffects } from '#app/session/sorla-effects.ts';
import { sorlaFeature } from '#app/session/sorla-store.ts';
import { SsoService } from '#app/session/auth/sso-service.ts';
import { startSession } from '../../start-up/start-session.ts';

/**
 * The apiUrl is just the country, because transportTo looks a region up by it: 'USA' leads to the
 * region whose country is 'USA'. The join code prefix is the first letter, so CAN gives 'C' and
 * INTL gives 'I'.
 */
const environment = {
  slsrvGatewayHost: 'USA',
  clever: { loginEnabled: true },
  countryAppUrls: Object.entries({ CAN: '42', USA: '62', INTL: '42' }).map(([country, pin]) => ({
    country,
    apiUrl: country,
    pinPrefix: [pin],
    sorlaJoinCodePrefix: [country[0]],
  })),
};

/** A device on which nobody is signed in yet, and all regions of the local platform, for a unit test. */
export async function testSession(
  services: readonly PlatformService[] = [],
  interceptors: Interceptor[] = [],
) {
  clock.reset();
  const regions = seedRegions();
  // Runs before and after the test, so that neither what an earlier test stored nor what this one
  // stores can sign somebody in elsewhere.
  const forgetDevice = () => [localStorage, sessionStorage].forEach(storage => storage.clear());
  forgetDevice();
  // Answers the token exchange only. Other addresses reject with a TypeError, as fetch does
  // without a connection, so a test that needs one must stub fetch again.
  vi.stubGlobal('fetch', (url: string, request: { body: string }) =>
    url.endsWith('/id-token')
      ? exchange(regions, request.body)
      : Promise.reject(new TypeError(url)),
  );
  // Requires a running test, so testSession has to be called from within one and not while the
  // tests are being collected.
  onTestFinished(() => {
    forgetDevice();
    vi.unstubAllGlobals();
  });

  const identity = await createIdentity(undefined);
  // Reads the token at each call, so a renewed one goes out with the next request. A token that
  // the caller has set itself is kept.
  const sendToken: Interceptor = next => request => {
    if (!request.header.has('token')) request.header.set('token', identity.lastIdToken);
    return next(request);
  };
  // The login service is always registered; a test names the others that it needs. The caller is
  // identified on the region's side, after the client's interceptors have run.
  const transportTo = (host: string) => {
    const region = regions.find(({ country }) => country === host)!;
    return createRouterTransport(
      router => registerServices(router, region, [loginManager, ...services]),
      {
        router: { interceptors: [identifyCaller(region)] },
        transport: { interceptors: [sendToken, ...interceptors] },
      },
    );
  };
  // Must stay a function: injecting from TestBed before configureTestingModule would make the
  // configuration below fail. It also lets a change of country take effect with the next call.
  const current = () => transportTo(TestBed.inject(AppCountryService).apiUrl());
  const transport: Transport = {
    unary: (...call) => current().unary(...call),
    stream: (...call) => current().stream(...call),
  };

  // Returned to the test, which can read what the app has stored on the device or put something
  // there first.
  const kept = new Map<string, unknown>();
  // Has the asynchronous form of the device's store, but keeps references without copying them.
  // The void turns the results of Map into undefined.
  const deviceStore = {
    get: (key: string) => Promise.resolve(kept.get(key)),
    set: (key: string, value: unknown) => Promise.resolve(void kept.set(key, value)),
    delete: (key: string) => Promise.resolve(void kept.delete(key)),
    keys: () => Promise.resolve([...kept.keys()]),
  };
  const push = {
    getDeviceId: vi.fn(() => Promise.resolve('device')),
    deleteCurrentToken: () => Promise.resolve(),
  };
  // Takes the place of the dialog after a sign-in, which therefore continues without a choice. A
  // test can check whether it was called.
  const chooseSorla = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({
    providers: [
      provideRouter(
        [{ path: '**', children: [] }],
        withRouterConfig({ onSameUrlNavigation: 'reload' }),
      ),
      provideStore(),
      provideState(authFeature),
      provideState(sorlaFeature),
      provideEffects(authEffects, sorlaEffects),
      { provide: Documents, useValue: { list: () => Promise.resolve([]) } },
      { provide: ENVIRONMENT_CONFIG, useValue: environment },
      { provide: FirebaseMessaging, useValue: push },
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: Identity, useValue: identity },
      { provide: KeyValueStore, useValue: deviceStore },
      { provide: REGION_TRANSPORT, useValue: transportTo },
      { provide: SORLA_CHOICE, useValue: chooseSorla },
      provideSignInAgain(),
    ],
  });
  // Needs the injection context because start-up code that calls inject works only there.
  await TestBed.runInInjectionContext(startSession);

  /** Returns from Google as the person with this address. */
  async function comeBackAs(email: string) {
    // The address decides about emailVerified: an empty one gives false, any other true.
    const info = { email, firstName: 'Alex', lastName: 'Morgan', emailVerified: !!email };
    const stranger = {
      info,
      // Carries the same details as info, in the local platform's own token format, with Google as
      // the provider.
      getIdToken: () => Promise.resolve(writeToken({ sso: { provider: 'google', ...info } })),
      discard: vi.fn(() => Promise.resolve()),
      link: vi.fn(() => Promise.resolve()),
    } satisfies SsoIdentity;
    const takeResult = () => Promise.resolve(stranger);
    // Makes takeIdentityResult find this person as if the redirect had just ended. The test gets
    // the same object back and can check whether discard or link was called.
    vi.spyOn(identity, 'sso').mockResolvedValue({ start: vi.fn(), takeResult });
    await TestBed.inject(SsoService).takeIdentityResult();
    return stranger;
  }

  return { regions, identity, kept, push, chooseSorla, comeBackAs };
}

/** Like the identity service, exchanges a sign-in token for an ID token. */
function exchange(regions: readonly Region[], customToken: string): Response {
  // The country in the token picks the region, whichever one the app has selected. The token must
  // therefore come from the local platform and name a seeded region and one of its people.
  const { country, personHash = '' } = readToken(customToken)!;
  const region = regions.find(one => one.country === country)!;
  return new Response(issueIdToken(memberOf(region, personHash)!, 60_000));
}
