import { type IncomingMessage, type ServerResponse, createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { Code, ConnectError, type Interceptor, cors } from '@connectrpc/connect';
import { connectNodeAdapter } from '@connectrpc/connect-node';
import { identifyCaller } from './caller.ts';
import { clientConfig } from './client-config.ts';
import { clock } from './clock.ts';
import { serveHosted } from './hosted/serve-hosted.ts';
import { loadServices } from './load-services.ts';
import { registerServices } from './platform-service.ts';
import type { Region } from './region.ts';
import { seedRegions } from './seed/seed-regions.ts';
import { serveClient } from './serve-client.ts';
import { type Switches, applySwitches, serveSwitches } from './switches.ts';

export interface Platform {
  readonly url: string;
  /** All data, so that tests can change it like other users. */
  readonly regions: readonly Region[];
  readonly switches: Switches;
  /** The calls that failed with "unimplemented". Browser tests fail if there are any. */
  readonly unimplemented: ReadonlySet<string>;
  close(): void;
}

/**
 * Starts a replacement for the hosted backend, with its own schools. Port 0 uses a free port.
 * `tokenLifetime` is in milliseconds. The clock starts at `now`, or at the system time.
 */
export async function startPlatform(
  port: number,
  tokenLifetime = 300_000,
  now?: Date,
): Promise<Platform> {
  clock.reset(now);
  const regions = seedRegions();
  const switches: Switches = new Set();
  const unimplemented = new Set<string>();
  const services = await loadServices();
  const backends = new Map(
    regions.map(region => [
      region.country.toLowerCase(),
      connectNodeAdapter({
        interceptors: [
          recordUnimplemented(unimplemented),
          applySwitches(switches),
          identifyCaller(region),
        ],
        routes: router => registerServices(router, region, services),
        fallback: (request, response) => {
          if (request.method === 'POST') unimplemented.add(request.url!.slice(1));
          answerOthers(request as IncomingMessage, response as ServerResponse);
        },
      }),
    ]),
  );

  const server = createServer((request, response) => {
    const { headers, method, url = '' } = request;
    const { host = '' } = headers;
    allowClient(request, response);
    if (method === 'OPTIONS') {
      response.writeHead(204).end();
    } else if (url === '/config.json') {
      const config = JSON.stringify(clientConfig(host));
      if (switches.has('config missing')) response.writeHead(404).end();
      else
        response
          .setHeader('content-type', 'application/json')
          .end(switches.has('config broken') ? config.slice(0, 10) : config);
    } else if (url.startsWith('/local-platform/switches')) {
      serveSwitches(switches, new URL(url, 'http://localhost'), response);
    } else if (url.startsWith('/local-platform/')) {
      serveHosted(regions, tokenLifetime, request, response).catch(() => response.destroy());
    } else {
      // Reads the region from a host such as "tab-3.can.localhost:4300".
      const [, country = 'usa'] = /\.(can|usa|intl)\./.exec(host) ?? [];
      backends.get(country)!(request, response);
    }
  });
  await new Promise<void>(resolve => server.listen(port, 'localhost', resolve));
  return {
    regions,
    switches,
    unimplemented,
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    close() {
      clock.reset();
      server.close();
      server.closeAllConnections();
    },
  };
}

function recordUnimplemented(calls: Set<string>): Interceptor {
  return next => request =>
    next(request).catch((error: unknown) => {
      if (ConnectError.from(error).code === Code.Unimplemented) {
        calls.add(`${request.service.typeName}/${request.method.name}`);
      }
      throw error;
    });
}

/** The development server uses another port, so its pages have another origin. */
function allowClient({ headers: { origin = '' } }: IncomingMessage, response: ServerResponse) {
  if (!/^http:\/\/localhost:\d+$/.test(origin)) return;
  const requestHeaders = [...cors.allowedHeaders, 'token', 'ngsw-bypass', 'sl-client-version'];
  response
    .setHeader('access-control-allow-origin', origin)
    .setHeader('access-control-allow-credentials', 'true')
    .setHeader('access-control-allow-headers', requestHeaders.join())
    .setHeader(
      'access-control-expose-headers',
      [...cors.exposedHeaders, 'sl-status', 'date'].join(),
    )
    .setHeader('access-control-max-age', '600');
}

/**
 * Handles requests that aren't calls of an implemented service: other calls, and the files of the
 * client.
 */
function answerOthers(request: IncomingMessage, response: ServerResponse): void {
  if (request.method !== 'POST') {
    void serveClient(request, response);
    return;
  }
  response.writeHead(200, {
    'content-type': 'application/grpc-web+proto',
    'grpc-status': Code.Unimplemented,
    'grpc-message': encodeURIComponent(`${request.url?.slice(1)} is not implemented`),
  });
  response.end();
}
