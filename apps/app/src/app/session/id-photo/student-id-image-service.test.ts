import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { StudentIdPresetSize } from '#domain/student-id/student-id-image-path.ts';
import { Identity } from '#platform/identity/identity.ts';
import { serveFiles } from '#local-platform/hosted/serve-files.ts';
import { issueIdToken } from '#local-platform/session/issue-id-token.ts';
import { idPhotos } from '#local-platform/student-id/id-photos.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { StudentIdImageService } from './student-id-image-service.ts';

const { AVATAR, ID_FULL, THUMB } = StudentIdPresetSize;
const PHOTO = `data:image/png;base64,${btoa('a photo')}`;
const OWNER = 'helen-marchetti';
const STUDENT = 'mei-tanaka';
/** In milliseconds. By then, the backend has made all sizes of an uploaded photo. */
const LATER = 61_000;

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

function openStorage() {
  const { school } = testPlatform([], { caller: OWNER });
  const session = { caller: OWNER, hash: school.hash, lifetime: 60_000 };
  const getIdToken = () =>
    issueIdToken({ school, person: school.people.get(session.caller)! }, session.lifetime);
  vi.stubGlobal('fetch', async (url: string, init: RequestInit = {}) => {
    // Requests in Node can't read the object URLs of the test's page.
    const file = init.body as Blob | undefined;
    const body = (await file?.text()) ?? null;
    const request = new Request(new URL(url, location.href), { ...init, body });
    if (file) request.headers.set('content-type', file.type);
    return serveFiles([school.region], request);
  });
  TestBed.configureTestingModule({
    providers: [
      { provide: Identity, useValue: { getIdToken } },
      { provide: SorlaFacade, useValue: { sorlaInfo: () => session } },
      {
        provide: AppCountryService,
        useValue: { idBucket: () => 'ids', assetUrlPrefix: () => 'https://assets.example' },
      },
    ],
  });
  const service = TestBed.inject(StudentIdImageService);
  return { school, session, service, photos: idPhotos(school) };
}

it.each([
  ['photo #1.JPG', `${STUDENT}.JPG`],
  ['https://files.example/o/raw%2Fabc.jpg?alt=media&key=1.2', `${STUDENT}.jpg`],
  ['camera', `${STUDENT}.png`],
])('names the photo from "%s" after its person', async (source, name) => {
  const { service, photos } = openStorage();
  expect(await service.uploadBase64(PHOTO, source, STUDENT)).toEqual({ name });
  expect(photos.get(`raw/${name}`)).toMatchObject({
    type: 'image/png',
    metadata: { personHash: STUDENT },
  });
});

it('gives the uploaded photo while other sizes may still be those of the previous one', async () => {
  const { service, photos } = openStorage();
  const { name } = await service.uploadBase64(PHOTO, 'photo.png', STUDENT);
  photos.set(`${ID_FULL}/${name}`, { type: 'image/png', bytes: new Uint8Array() });
  expect(await service.getThumbnailUrl(name)).toMatch(/\/raw\/.*revision=/);
  const image = await service.getStudentIdImageAsBlob(name, ID_FULL);
  expect(await image?.text()).toBe('a photo');
});

it('gives the uploaded photo for a size that is missing, and fails without one', async () => {
  const { service, photos } = openStorage();
  const { name } = await service.uploadBase64(PHOTO, 'photo.png', STUDENT);
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + LATER });
  expect(await service.getFilePathToStudentIdImage(name, THUMB)).toContain('/thumb/');

  photos.delete(`${THUMB}/${name}`);
  for (const size of [THUMB, AVATAR]) {
    expect(await service.getFilePathToStudentIdImage(name, size)).toContain('/raw/');
  }
  await expect(service.getFilePathToStudentIdImage(`${OWNER}.png`, THUMB)).rejects.toThrow('404');
  expect(await service.getStudentIdImageAsBlob('')).toBeNull();
});

it('waits 1.4 seconds for a size to be made, then takes the uploaded photo', async () => {
  const { service, photos } = openStorage();
  const { name } = await service.uploadBase64(PHOTO, 'photo.png', STUDENT);
  photos.delete(`${ID_FULL}/${name}`);
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'], now: Date.now() + LATER });
  const start = Date.now();

  const image = service.getStudentIdImageAsBlob(name, ID_FULL);
  await vi.runAllTimersAsync();
  expect(await (await image)?.text()).toBe('a photo');
  expect(Date.now() - start).toBe(1400);
});

it('keeps photos and uploads from those who have no right to them', async () => {
  const { school, session, service, photos } = openStorage();
  const { name } = await service.uploadBase64(PHOTO, 'photo.png', STUDENT);
  await service.uploadFile(new File(['many'], 'grade 7?.zip'), 'job-1');
  expect(photos.has('temp/job-1/grade 7?.zip')).toBe(true);

  const address = await service.getFilePathToStudentIdImage(name);
  expect((await fetch(address.replace('/raw/', '/thumb/'))).status).toBe(403);

  session.caller = 'clara-whitlock';
  await expect(service.uploadBase64(PHOTO, name, STUDENT)).rejects.toThrow('403');
  await expect(service.uploadFile(new File([''], name))).rejects.toThrow('403');

  Object.assign(session, { caller: OWNER, hash: school.region.schools[1]!.hash });
  await expect(service.getFilePathToStudentIdImage(name)).rejects.toThrow('403');

  Object.assign(session, { hash: school.hash, lifetime: -1 });
  await expect(service.getFilePathToStudentIdImage(name)).rejects.toThrow('401');
});
