import { StudentIdImagePath } from '#domain/student-id/student-id-image-path.ts';
import { encodePath } from '#domain/url/encode-path.ts';
import { findCaller } from '../caller.ts';
import { wakeLiveLists } from '../lists/wake-live-lists.ts';
import type { Region } from '../region.ts';
import { rosterFiles } from '../rostering/roster-files.ts';
import { pastReportFiles } from '../scheduled-reports/past-reports.ts';
import type { School } from '../school.ts';
import { assets } from '../file-upload/assets.ts';
import { idPhotoFiles } from '../student-id/id-photos.ts';
import { sign } from '../tokens.ts';
import type { FileFolder, StoredFile } from './file-folder.ts';

const FOLDERS = new Map<string | undefined, FileFolder>([
  ['rostering', rosterFiles],
  [StudentIdImagePath.ROOT, idPhotoFiles],
  ['reports', pastReportFiles],
]);

const keyOf = ({ country }: Region, pathname: string) => sign(`${country} ${pathname}`);

/**
 * Returns a URL that opens one stored file without a token. `path` starts with the folder's name.
 */
export function signedFileUrl({ region }: School, path: string): string {
  const pathname = `/local-platform/files/${encodePath(path)}`;
  return `${pathname}?key=${keyOf(region, pathname)}`;
}

const answer = (status: number) => new Response(null, { status });

/**
 * The file storage, at "/local-platform/files/<folder>/<school>/…". With their ID token, people can
 * upload files to the school in which they work, and request the URL of one of its files. The URL
 * opens only that file.
 */
export async function serveFiles(regions: readonly Region[], request: Request): Promise<Response> {
  const { pathname, searchParams } = new URL(request.url);
  const [, , , name, schoolHash, ...path] = pathname.split('/').map(decodeURIComponent);
  const folder = FOLDERS.get(name);
  if (!folder) return answer(404);

  if (searchParams.has('key')) {
    const region = regions.find(one => keyOf(one, pathname) === searchParams.get('key'));
    const school = region?.schools.find(({ hash }) => hash === schoolHash);
    return school ? send(folder.read(school, path)) : answer(403);
  }

  const token = request.headers.get('token') ?? '';
  const [caller] = regions.flatMap(region => findCaller(region, token) ?? []);
  if (!caller) return answer(401);
  const { school } = caller;
  if (school.hash !== schoolHash) return answer(403);

  if (request.method === 'PUT') {
    const isStored = folder.write?.(caller, path, {
      type: request.headers.get('content-type') ?? 'application/octet-stream',
      bytes: new Uint8Array(await request.arrayBuffer()),
      metadata: Object.fromEntries(searchParams),
    });
    wakeLiveLists();
    return answer(isStored ? 204 : 403);
  }
  if (!folder.mayRead(caller, path)) return answer(403);
  if (!folder.read(school, path)) return answer(404);
  return new Response(`${pathname}?key=${keyOf(school.region, pathname)}`);
}

/** The host of uploaded assets. Everybody who knows the path of an asset can load it. */
export function serveAsset(regions: readonly Region[], { pathname }: URL): Response {
  const schools = regions.flatMap(region => region.schools);
  return send(schools.map(school => assets(school).get(pathname.slice(1))).find(Boolean));
}

function send(file: StoredFile | undefined): Response {
  if (!file) return answer(404);
  return new Response(file.bytes, {
    headers: {
      'content-type': file.type,
      'content-length': String(file.bytes.length),
      // Here, uploaded files have the same origin as the application, so they must not run scripts.
      'content-security-policy': 'sandbox allow-downloads',
      'x-content-type-options': 'nosniff',
    },
  });
}
