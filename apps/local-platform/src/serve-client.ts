import { createHash, randomBytes } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants } from 'node:zlib';
import { contentSecurityPolicy } from '#domain/content-policy/content-security-policy.ts';

const CLIENT = join(import.meta.dirname, '../../../dist/browser');
const CONTENT_TYPES: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.mp3': 'audio/mpeg',
  '.svg': 'image/svg+xml',
  '.wasm': 'application/wasm',
  '.wav': 'audio/wav',
  '.woff2': 'font/woff2',
};
const COMPRESSED_ALREADY = /\.(woff2|png|jpe?g|webp|mp3)$/;
/** The build adds a hash of the content to these names, so the files never change. */
const HASHED = /^\/(media\/.*|[^/]+-[\w-]{8}\.(js|css))$/;

/** Each tab uses its own host names (see `clientConfig`), so the policy needs a wildcard. */
const LOCAL_HOSTS = {
  slsrvGatewayHost: 'http://*.localhost:*',
  assetUrlPrefix: 'http://*.localhost:*',
};

/**
 * Serves the built client like a host on the internet: compressed, with caching and with its
 * security policy.
 */
export async function serveClient(
  { url = '', headers }: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  const { pathname } = new URL(url, 'http://localhost');
  const file = extname(pathname) ? pathname : '/index.html';
  response
    .setHeader('content-type', CONTENT_TYPES[extname(file)] ?? 'application/octet-stream')
    .setHeader('x-content-type-options', 'nosniff')
    .setHeader('vary', 'accept-encoding');
  try {
    if (file === '/index.html') {
      await servePage(response);
      return;
    }
    const { content, compressed, etag } = await load(file);
    response
      .setHeader('cache-control', HASHED.test(file) ? 'max-age=31536000, immutable' : 'no-cache')
      .setHeader('etag', etag);
    if (headers['if-none-match'] === etag) {
      response.writeHead(304).end();
    } else if (compressed && headers['accept-encoding']?.includes('br')) {
      response.setHeader('content-encoding', 'br').end(compressed);
    } else {
      response.end(content);
    }
  } catch {
    response.writeHead(404).end();
  }
}

/** Angular adds the nonce of its root element to the styles that it creates. */
async function servePage(response: ServerResponse): Promise<void> {
  const nonce = randomBytes(16).toString('base64url');
  const page = await readFile(join(CLIENT, 'index.html'), 'utf8');
  response
    .setHeader('cache-control', 'no-store')
    .setHeader('content-security-policy', contentSecurityPolicy(LOCAL_HOSTS, nonce))
    // A site that opens the application in a new window gets no access to that window.
    .setHeader('cross-origin-opener-policy', 'same-origin-allow-popups')
    .end(page.replaceAll('CSP_NONCE', nonce));
}

interface ClientFile {
  readonly content: Buffer;
  readonly compressed: Buffer | undefined;
  readonly etag: string;
}

const compress = promisify(brotliCompress);
const compressedFiles = new Map<string, Promise<Buffer>>();

async function load(file: string): Promise<ClientFile> {
  const content = await readFile(join(CLIENT, file));
  const etag = `"${createHash('sha1').update(content).digest('base64url')}"`;
  if (COMPRESSED_ALREADY.test(file)) return { content, compressed: undefined, etag };
  const compressed =
    compressedFiles.get(etag) ??
    compress(content, { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } });
  compressedFiles.set(etag, compressed);
  return { content, compressed: await compressed, etag };
}
