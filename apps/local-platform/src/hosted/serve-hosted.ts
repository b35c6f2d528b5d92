/*
 * Routes one Node request by the second segment of its path and writes the answer to the Node
 * response. Pictures, pages and JSON are sent directly. Files, videos and assets come from
 * functions that use the `Request` and `Response` of the Fetch API, so the router converts their
 * answers back, and for files and videos the request as well. The identity cases read the body as
 * text, and `findMember` turns a token in it into a person of one region.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { buffer, text } from 'node:stream/consumers';
import { accounts } from '../session/accounts.ts';
import { issueIdToken } from '../session/issue-id-token.ts';
import { outbox } from '../outbox.ts';
import { type Member, type Region, memberOf } from '../region.ts';
import { drawCrest } from '../sorla/draw-crest.ts';
import { drawPortrait } from '../student-id/draw-portrait.ts';
import { drawLibraryPicture } from '../libraries/draw-library-picture.ts';
import { readToken } from '../tokens.ts';
import { receiveVideo } from '../videos/video-host.ts';
import { chooseIdentity } from './choose-identity.ts';
import { findPlaces } from './find-places.ts';
import { type PageEntry, htmlPage } from './html-page.ts';
import { serveDocuments } from './serve-documents.ts';
import { serveAsset, serveFiles } from './serve-files.ts';

/** The settings that operators have changed without a deployment, as texts. */
const remoteConfig = { notificationsReminderDuration: '704800000' };

const HELP: readonly PageEntry[] = [
  { title: 'Hall passes', text: 'Teachers send students out, and see who is late.' },
  { title: 'Another school', text: 'Press the name of your school to work in another one.' },
  { title: 'Kiosks', text: 'A device in the hall lets students help themselves.' },
];

/** Replaces the hosted services beside the backend, at URLs below "/local-platform/". */
export async function serveHosted(
  regions: readonly Region[],
  tokenLifetime: number,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  // Node gives only the path and the query in `request.url`, so parsing needs a base with some
  // host.
  const url = new URL(request.url!, 'http://localhost');
  // "/local-platform/library/a/b.svg" splits into "", "local-platform", "library", "a" and
  // "b.svg", so the first two are skipped and `path` is ["a", "b.svg"]. The segments are still
  // percent-encoded here.
  const [, , service, ...path] = url.pathname.split('/');
  const answerJson = (answer: unknown) =>
    response.setHeader('content-type', 'application/json').end(JSON.stringify(answer));
  // The headers must be set before `writeHead`, because Node refuses to set more of them
  // afterwards. An answer without a body ends with zero bytes.
  const answerFile = async (file: Response) =>
    response
      .setHeaders(file.headers)
      .writeHead(file.status)
      .end(await file.bytes());
  switch (service) {
    case 'portraits':
      response
        .setHeader('content-type', 'image/svg+xml')
        .setHeader('cache-control', 'max-age=86400')
        .end(drawPortrait(path.join('/').replace('.svg', '')));
      return;
    case 'crests':
      // `parseInt` stops at the first character that isn't a digit, so a suffix needs no removal:
      // "12.svg" gives 12.
      response.setHeader('content-type', 'image/svg+xml').end(drawCrest(parseInt(path[0]!)));
      return;
    case 'library': {
      const picture = drawLibraryPicture(path.join('/').replace('.svg', ''));
      const headers = { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=86400' };
      response.writeHead(picture ? 200 : 404, headers).end(picture);
      return;
    }
    case 'id-token': {
      // For an unknown person `exchange` returns an empty text, which is falsy and so leads to
      // status 401.
      const idToken = exchange(regions, tokenLifetime, await text(request));
      response.writeHead(idToken ? 200 : 401).end(idToken);
      return;
    }
    case 'link-identity': {
      const isLinked = link(regions, await text(request));
      response.writeHead(isLinked ? 200 : 401).end();
      return;
    }
    case 'identity':
    case 'clever':
    case 'broker':
      response.setHeader('content-type', 'text/html').end(chooseIdentity(url));
      return;
    case 'documents':
      await serveDocuments(regions, path.join('/'), url.searchParams, request, response);
      return;
    case 'remote-config':
      answerJson(remoteConfig);
      return;
    case 'places':
      answerJson(findPlaces(url.searchParams));
      return;
    case 'files': {
      const { method = 'GET', headers } = request;
      // The body is read for PUT only, because the `Request` constructor throws if a GET or HEAD
      // request has one, even an empty one.
      const body = method === 'PUT' ? await buffer(request) : null;
      const file = await serveFiles(
        regions,
        new Request(url, { method, headers: headers as Record<string, string>, body }),
      );
      await answerFile(file);
      return;
    }
    case 'video-host': {
      const { method = 'GET', headers } = request;
      const body = method === 'POST' ? await buffer(request) : null;
      const upload = new Request(url, { method, headers: headers as Record<string, string>, body });
      await answerFile(await receiveVideo(regions, upload));
      return;
    }
    case 'assets':
      await answerFile(serveAsset(regions, url));
      return;
    case 'outbox':
      response.setHeader('content-type', 'text/html').end(outboxPage(regions));
      return;
    case 'help-center':
      response.setHeader('content-type', 'text/html').end(htmlPage('Help Center', HELP));
      return;
    default:
      response.writeHead(404).end();
  }
}

/** The identity service: returns an ID token for the token from a sign-in. */
function exchange(regions: readonly Region[], lifetime: number, customToken: string): string {
  const member = findMember(regions, customToken);
  return member ? issueIdToken(member, lifetime) : '';
}

/** The identity service: links another service to the person's account. */
function link(regions: readonly Region[], tokens: string): boolean {
  // The body holds two tokens separated by a line break: first the one from the sign-in, then the
  // one of the other service.
  const [customToken = '', ssoToken = ''] = tokens.split('\n');
  const member = findMember(regions, customToken);
  const { sso } = readToken(ssoToken) ?? {};
  if (!member || !sso) return false;
  // `createAccount` and `createSorla` link identities in the same form, "provider:email", so the
  // three places must change together.
  accounts(member.school.region).link(member.person.hash, `${sso.provider}:${sso.email}`);
  return true;
}

function findMember(regions: readonly Region[], customToken: string): Member | undefined {
  // The country in the token selects the region, and the person is then looked up in that region
  // alone. If `readToken` returns nothing, `country` is undefined and no region matches.
  const { country, personHash = '' } = readToken(customToken) ?? {};
  const region = regions.find(one => one.country === country);
  return region && memberOf(region, personHash);
}

/**
 * The messages of one region follow those of another and aren't merged by time. Within a region
 * they keep the order of its outbox.
 */
const outboxPage = (regions: readonly Region[]) =>
  htmlPage(
    'Outbox',
    regions
      .flatMap(region => outbox(region))
      .map(({ to, subject, text, link }) => ({ title: `${subject} → ${to}`, text, href: link })),
  );
