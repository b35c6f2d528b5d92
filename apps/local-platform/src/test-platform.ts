import { type Interceptor, createRouterTransport } from '@connectrpc/connect';
import { identifyCaller } from './caller.ts';
import { issueIdToken } from './session/issue-id-token.ts';
import { type PlatformService, registerServices } from './platform-service.ts';
import { seedRegions } from './seed/seed-regions.ts';

/**
 * The caller's school for a unit test, with the services that it needs and no network between. The calls
 * that go through `transport` are those of the person with that hash.
 */
export function testPlatform(
  services: readonly PlatformService[],
  { caller = 'clara-whitlock', interceptors = [] as Interceptor[] } = {},
) {
  const region = seedRegions().find(({ country }) => country === 'USA')!;
  const school = region.schools.find(({ people }) => people.has(caller))!;
  const token = issueIdToken(region, school.people.get(caller)!, 60_000);
  const signIn: Interceptor = next => request => {
    request.header.set('token', token);
    return next(request);
  };
  const transport = createRouterTransport(router => registerServices(router, region, services), {
    router: { interceptors: [identifyCaller(region)] },
    transport: { interceptors: [signIn, ...interceptors] },
  });
  return { school, transport };
}
