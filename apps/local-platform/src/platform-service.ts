import type { DescService } from '@bufbuild/protobuf';
import type { ConnectRouter, HandlerContext, ServiceImpl } from '@connectrpc/connect';
import { type Access, admit, schoolOfCaller } from './caller.ts';
import type { Region } from './region.ts';
import { type School, schoolData } from './school.ts';

type Calls = Record<string, (request: unknown, context: HandlerContext) => unknown>;

export interface PlatformService {
  readonly service: DescService;
  readonly access: Readonly<Record<string, Access>>;
  /** Each school has an implementation of its own, made at its first call. */
  readonly callsOf: (school: School) => Calls;
}

/**
 * What a service does. `access` names each call that has a behaviour and tells who may make it; all
 * others answer "unimplemented". Strangers are answered by the first school of the region.
 */
export function platformService<S extends DescService, Call extends keyof ServiceImpl<S>>(
  service: S,
  access: Readonly<Record<Call, Access>>,
  implement: (school: School) => Pick<ServiceImpl<S>, Call>,
): PlatformService {
  return { service, access, callsOf: schoolData(school => implement(school) as unknown as Calls) };
}

export function register(
  router: ConnectRouter,
  region: Region,
  { service, access, callsOf }: PlatformService,
): void {
  const calls = Object.entries(access).map(([name, allowed]) => [
    name,
    (request: unknown, context: HandlerContext) => {
      admit(context, allowed);
      const school = schoolOfCaller(context) ?? region.schools[0]!;
      return callsOf(school)[name]!(request, context);
    },
  ]);
  router.service(service, Object.fromEntries(calls) as Partial<ServiceImpl<typeof service>>);
}
