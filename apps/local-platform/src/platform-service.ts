import type { DescService } from '@bufbuild/protobuf';
import type { ConnectRouter, HandlerContext, ServiceImpl } from '@connectrpc/connect';
import { StreamIDSchema } from '#generated/list_stream';
import { type Access, admit, schoolOfCaller } from './caller.ts';
import { wakeLiveLists } from './lists/wake-live-lists.ts';
import type { Region } from './region.ts';
import { type School, schoolData } from './school.ts';

type Calls = Record<string, (request: unknown, context: HandlerContext) => unknown>;

export interface PlatformService {
  readonly service: DescService;
  readonly access: Readonly<Record<string, Access>>;
  /** Creates the implementation for a school, when its first call arrives. */
  readonly callsOf: (school: School) => Calls;
}

/**
 * Implements some calls of a gRPC service. Other files may implement further ones. `access` lists
 * the calls with the people who may make them. The first school of the region handles the calls of
 * signed-out users.
 */
export function platformService<S extends DescService, Call extends keyof ServiceImpl<S>>(
  service: S,
  access: Readonly<Record<Call, Access>>,
  implement: (school: School) => Pick<ServiceImpl<S>, Call>,
): PlatformService {
  return { service, access, callsOf: schoolData(school => implement(school) as unknown as Calls) };
}

export const isPlatformService = (value: unknown): value is PlatformService =>
  typeof value === 'object' && value !== null && 'callsOf' in value;

/** Adds the services to the router. A call without an implementation fails with "unimplemented". */
export function registerServices(
  router: ConnectRouter,
  region: Region,
  services: readonly PlatformService[],
): void {
  const handlersByService = new Map<DescService, Calls>();
  for (const { service, access, callsOf } of services) {
    const handlers = handlersByService.get(service) ?? {};
    handlersByService.set(service, handlers);
    for (const [name, allowed] of Object.entries(access)) {
      if (name in handlers) throw new Error(`${service.typeName}.${name} is implemented twice`);
      const { input, methodKind } = service.method[name]!;
      const run = methodKind === 'server_streaming' ? runStream : runCall;
      handlers[name] = (request, context) => {
        admit(context, allowed);
        const school = schoolOfCaller(context) ?? region.schools[0]!;
        return run(
          () => callsOf(school)[name]!(request, context),
          () => input === StreamIDSchema && admit(context, allowed),
        );
      };
    }
  }
  for (const [service, handlers] of handlersByService) {
    router.service(service, handlers as object);
  }
}

// Every call may have changed something, even if it has failed. Lists send only differences.
async function runCall(call: () => unknown) {
  try {
    return await call();
  } finally {
    wakeLiveLists();
  }
}

/**
 * Ends a live list with an error as soon as its reader has lost the right to it. Other streams, such as
 * an import, finish what they have begun.
 */
async function* runStream(call: () => unknown, checkReader: () => void) {
  try {
    for await (const message of call() as AsyncIterable<unknown>) {
      checkReader();
      yield message;
    }
  } finally {
    wakeLiveLists();
  }
}
