/*
 * Serves the documents of a region over HTTP. Apart from the open lookup of a join code, a request
 * is first matched to a member by its token, then checked against the document rights, and only
 * then reaches the store. A stream listens to the writes of the store and sends what is newer than
 * the version it sent last. The client can pass that version as `after` to resume without gaps.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { text } from 'node:stream/consumers';
import type { DocumentWatch, WatchUpdate } from '#domain/documents/document-watch.ts';
import { findCaller } from '../caller.ts';
import type { Member, Region } from '../region.ts';
import { mayDelete, mayRead, mayWrite } from './document-rights.ts';
import { JOIN_CODES, documents } from './documents.ts';

/**
 * GET returns a collection. POST with a path writes a document, or deletes it if the body is empty.
 * POST without a path streams the collections in the body. Everything except looking up a join code
 * needs an ID token.
 */
export async function serveDocuments(
  regions: readonly Region[],
  path: string,
  where: URLSearchParams,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  const answerList = (found: readonly { id: string; data: object }[]) => {
    // All fields of the query have to match. Its values are strings and compared strictly, so a
    // number in a document never matches.
    const matching = found.filter(({ data }) =>
      [...where].every(([field, value]) => (data as Record<string, unknown>)[field] === value),
    );
    response
      .setHeader('content-type', 'application/json')
      .end(JSON.stringify(matching.map(toWire)));
  };
  // Comes before the check of the token. It requires a code, so that the full list stays closed to
  // people who are not signed in.
  if (request.method === 'GET' && path === JOIN_CODES && where.has('code')) {
    answerList(regions.flatMap(region => documents(region).list(JOIN_CODES)));
    return;
  }

  const token = String(request.headers['token'] ?? '');
  // A function, because a stream calls it again at each write to notice that the token has
  // expired.
  const identify = () => regions.flatMap(region => findCaller(region, token) ?? [])[0];
  const body = await text(request);
  const caller = identify();
  if (!caller) {
    response.writeHead(401).end();
  } else if (request.method !== 'POST') {
    if (mayRead(caller, path)) answerList(readableBy(caller, path));
    else response.writeHead(403).end();
  } else if (path) {
    response.writeHead(write(caller, path, body) ? 204 : 403).end();
  } else {
    stream(caller.school.region, identify, JSON.parse(body) as DocumentWatch[], response);
  }
}

const toWire = ({ id, data }: { id: string; data: object }) => ({ id, data });

/**
 * A document without a school counts as one of the caller's school.
 */
const readableBy = ({ school }: Member, collection: string) =>
  documents(school.region)
    .list(collection)
    .filter(document => (document.school ?? school) === school);

function write(caller: Member, path: string, body: string): boolean {
  // The first group is greedy, so the path splits at its last slash:
  // "messaging/theo-lindqvist/messages/1" has the ID "1".
  const [, collection = '', id = ''] = /^(.*)\/(.*)$/.exec(path) ?? [];
  if (!(body ? mayWrite : mayDelete)(caller, collection, id)) return false;
  const store = documents(caller.school.region);
  if (body) store.set(collection, id, JSON.parse(body) as object);
  else store.delete(collection, id);
  return true;
}

/**
 * Checks the token and the rights before every line. When the stream ends, the client continues
 * with a new token.
 */
function stream(
  region: Region,
  identify: () => Member | undefined,
  watches: readonly DocumentWatch[],
  response: ServerResponse,
): void {
  const store = documents(region);
  const send = (update: WatchUpdate) => response.write(`${JSON.stringify(update)}\n`);
  // Each watch adds its own "close" listener, and Node.js would warn about more than ten.
  response.setMaxListeners(0);
  response.writeHead(200, { 'content-type': 'application/x-ndjson', 'cache-control': 'no-store' });

  for (const [watch, { collection, after = 0 }] of watches.entries()) {
    let sent = after;
    const sendNews = () => {
      // Another watch may have ended the response before "close" removes this listener, and
      // writing after the end is an error.
      if (response.writableEnded) return;
      const caller = identify();
      if (!caller) {
        response.end();
      } else if (mayRead(caller, collection)) {
        const news = readableBy(caller, collection).filter(({ version }) => version > sent);
        // The version counts writes to all collections, so it can be ahead of the documents sent.
        // With `sent` at 40, documents 41 and 43 and the store at 45, both are sent and the next
        // round starts after 45.
        sent = store.version;
        send({ watch, version: sent, documents: news.map(toWire) });
      } else {
        // Ends only this watch. The others go on using the same response.
        stop();
        send({ watch, isRefused: true });
      }
    };
    // Has to come before the first `sendNews`, which calls `stop` if the watch is refused.
    const stop = store.onWrite(collection, sendNews);
    response.on('close', stop);
    sendNews();
  }
}
