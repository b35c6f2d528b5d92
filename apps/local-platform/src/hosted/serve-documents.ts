import type { IncomingMessage, ServerResponse } from 'node:http';
import { text } from 'node:stream/consumers';
import type { Region } from '../region.ts';
import { documents } from './documents.ts';

/** Lists a collection, tells what is added to it, or writes a document; an empty text deletes it. */
export async function serveDocuments(
  regions: readonly Region[],
  path: string,
  where: URLSearchParams,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  const stores = regions.map(region => documents(region));
  if (request.method === 'POST') {
    const [, collection = '', id = ''] = /^(.*)\/(.*)$/.exec(path) ?? [];
    const data = await text(request);
    for (const store of stores) {
      if (data) store.set(collection, id, JSON.parse(data) as object);
      else store.delete(collection, id);
    }
    response.writeHead(204).end();
    return;
  }

  const known = stores.flatMap(store => store.list(path));
  if (!request.headers.accept?.includes('text/event-stream')) {
    const found = known.filter(({ data }) =>
      [...where].every(([field, value]) => (data as Record<string, unknown>)[field] === value),
    );
    response.setHeader('content-type', 'application/json').end(JSON.stringify(found));
    return;
  }
  response.writeHead(200, { 'content-type': 'text/event-stream', 'cache-control': 'no-store' });
  const send = (document: object) => response.write(`data: ${JSON.stringify(document)}\n\n`);
  response.write(': hello\n\n');
  for (const document of known) send({ ...document, isNew: false });
  const stops = stores.map(store =>
    store.onAdded(path, document => send({ ...document, isNew: true })),
  );
  response.on('close', () => stops.forEach(stop => stop()));
}
