import { randomUUID } from 'node:crypto';
import { Code, ConnectError } from '@connectrpc/connect';
import { storeSvg } from '../home/seed-pictures.ts';
import { assets } from '../file-upload/assets.ts';
import { drawLibraryPicture } from '../libraries/draw-library-picture.ts';
import type { StoredFile } from '../hosted/file-folder.ts';
import type { Region } from '../region.ts';
import { type School, schoolData } from '../school.ts';
import { videoPathOf } from './video.ts';

/** How often the state has to be requested until a video is ready. */
const CHECKS_UNTIL_READY = 3;
const MOST_BYTES = 200_000_000;

interface Upload {
  /** A part of the upload URL, which accepts one file. */
  readonly key: string;
  readonly ownerHash: string;
  file?: StoredFile;
  checks: number;
}

/** The uploads by video ID. They replace the service that stores and converts videos. */
const uploads = schoolData(() => new Map<string, Upload>());

export function createUpload(school: School, ownerHash: string) {
  const [uid, key] = [randomUUID(), randomUUID()];
  uploads(school).set(uid, { key, ownerHash, checks: 0 });
  return { uploadUrl: `/local-platform/video-host/${uid}?key=${key}`, uid, signedToken: key };
}

/** Handles the form that the client sends to the upload URL. */
export async function receiveVideo(
  regions: readonly Region[],
  request: Request,
): Promise<Response> {
  const { pathname, searchParams } = new URL(request.url);
  const uid = pathname.split('/').at(-1)!;
  const schools = regions.flatMap(region => region.schools);
  const upload = schools.map(school => uploads(school).get(uid)).find(Boolean);
  const isOpen = upload && !upload.file && upload.key === searchParams.get('key');
  if (!isOpen || request.method !== 'POST') return new Response(null, { status: 403 });
  const file = (await request.formData()).get('file');
  if (!(file instanceof File) || !file.type.startsWith('video/') || file.size > MOST_BYTES) {
    return new Response(null, { status: 400 });
  }
  upload.file = { type: file.type, bytes: await file.bytes() };
  return new Response(null, { status: 200 });
}

function requireUpload(school: School, uid: string, ownerHash: string): Upload {
  const upload = uploads(school).get(uid);
  if (upload?.ownerHash !== ownerHash) throw new ConnectError('No such video', Code.NotFound);
  return upload;
}

/** Makes a video playable at once. After publishing, nobody requests its state any more. */
export function finishVideo(school: School, uid: string, ownerHash: string): void {
  const { file } = requireUpload(school, uid, ownerHash);
  if (file) assets(school).set(videoPathOf(uid), { ...file, ownerHash });
}

export function checkVideo(school: School, uid: string, ownerHash: string) {
  const upload = requireUpload(school, uid, ownerHash);
  if (!upload.file) return { pctComplete: 0 };
  upload.checks++;
  if (upload.checks < CHECKS_UNTIL_READY) {
    return { pctComplete: Math.floor((100 * upload.checks) / CHECKS_UNTIL_READY) };
  }
  finishVideo(school, uid, ownerHash);
  const thumbnail = storeSvg(school, `video-${uid}`, drawLibraryPicture('event-mask-happy')!);
  return { pctComplete: 100, thumbnail: `/${thumbnail}` };
}
