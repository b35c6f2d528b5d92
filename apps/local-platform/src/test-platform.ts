import { type Interceptor, createRouterTransport } from '@connectrpc/connect';
import { identifyCaller } from './caller.ts';
import { clock } from './clock.ts';
import { issueIdToken } from './session/issue-id-token.ts';
import { type PlatformService, registerServices } from './platform-service.ts';
import { seedRegions } from './seed/seed-regions.ts';

/**
 * Creates a school for a unit test, with the given services and no network. Calls through
 * `transport` are made by `caller`. The clock starts at `now`, or at the system time.
 */
export function testPlatform(
  services: readonly PlatformService[],
  {
    caller = 'clara-whitlock',
    interceptors = [] as Interceptor[],
    now = undefined as Date | undefined,
  } = {},
) {
  clock.reset(now);
  const region = seedRegions().find(({ country }) => country === 'USA')!;
  const school = region.schools.find(({ people }) => people.has(caller))!;
  /** Returns a transport for the calls of another person in the same school. */
  function transportFor(personHash: string) {
    const person = school.people.get(personHash)!;
    const signIn: Interceptor = next => request => {
      request.header.set('token', issueIdToken({ school, person }, 60_000));
      return next(request);
    };
    return createRouterTransport(router => registerServices(router, region, services), {
      router: { interceptors: [identifyCaller(region)] },
      transport: { interceptors: [signIn, ...interceptors] },
    });
  }
  return { school, transport: transportFor(caller), transportFor };
}
