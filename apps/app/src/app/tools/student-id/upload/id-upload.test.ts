/*
 * Tests the template check on its own, and the upload service against a local platform that plays
 * the backend. setUp connects the service to that platform and lets each test supply its own
 * uploadFile, which writes to the platform's photo store or fails. An interceptor records the
 * template rows on their way out, so a test can see whom the service chose for each photo.
 */
import { TestBed } from '@angular/core/testing';
import { isMessage } from '@bufbuild/protobuf';
import type { Interceptor } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { type BulkIdImageUploadRow, BulkIdImageUploadRequestSchema } from '#generated/student_id';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { StudentIdImageService } from '#app/session/id-photo/student-id-image-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SCHOOL_MORNING, clock } from '#local-platform/clock.ts';
import { notificationsOf } from '#local-platform/notifications/notify.ts';
import { bulkUpload } from '#local-platform/student-id/bulk-upload.ts';
import { idPhotos } from '#local-platform/student-id/id-photos.ts';
import { idListCalls } from '#local-platform/student-id/list-calls.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { IdUploadService } from './id-upload-service.ts';
import { validateTemplateFile } from './validate-template-file.ts';

// The first case covers several rules at once: the blank row before the header is skipped, " File
// name" matches despite its spaces and capital, the columns may be swapped, and the row without a
// file name is dropped. An undefined table stands for a file that can't be read.
it.each([
  [
    [[''], [' File name', 'ID Number'], ['a.png', '00123'], ['', '7']],
    { rows: [{ idNumber: '00123', fileName: 'a.png' }] },
  ],
  [[], { error: 'The file is empty or could not be read.' }],
  [[['ID Number', 'Photo']], { error: 'The file does not contain the required columns.' }],
  [[['ID Number', 'Filename']], { error: 'The template does not name any photo.' }],
  [undefined, { error: 'An error occurred while reading the file.' }],
])('judges the template %j', async (cells, result) => {
  const read = () => (cells ? Promise.resolve(cells) : Promise.reject(new Error('corrupt')));
  expect(await validateTemplateFile(new File([], 'a.csv'), read)).toMatchObject(result);
});

function setUp(uploadFile: (file: File, jobId: string) => Promise<unknown>) {
  const caller = 'helen-marchetti';
  const rows: BulkIdImageUploadRow[] = [];
  const readRows: Interceptor = next => request => {
    // Copies the rows and passes the request on unchanged, so the platform still handles it.
    if (isMessage(request.message, BulkIdImageUploadRequestSchema))
      rows.push(...request.message.rows);
    return next(request);
  };
  const { school, transport } = testPlatform([bulkUpload, idListCalls], {
    caller,
    interceptors: [readRows],
    now: SCHOOL_MORNING,
  });
  // The empty FailureService has no report method, so the service's catch gets undefined and
  // handles nothing. A cancel request that failed would therefore surface as an unhandled
  // rejection.
  TestBed.configureTestingModule({
    providers: [
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: StudentIdImageService, useValue: { uploadFile } },
      { provide: AppCountryService, useValue: { appCountry: () => 'USA' } },
      { provide: FailureService, useValue: {} },
    ],
  });
  return { caller, school, rows, service: TestBed.inject(IdUploadService) };
}

it('finds the owner of a photo without the zeros of the ID number, but never somebody else', async () => {
  const { school, rows, service } = setUp((file, jobId) => {
    idPhotos(school).set(`temp/${jobId}/${file.name}`, { type: '', bytes: new Uint8Array() });
    return Promise.resolve();
  });
  const students = [...school.people.values()].filter(({ role }) => role === 'STUDENT');
  const numbers = ['01001', '01002', '1003', '01003', '01004', '001004', '01005'];
  for (const [index, studentId] of numbers.entries()) {
    const { hash } = students[index]!;
    // Stored under the hash the student already has, so this replaces people instead of adding
    // them.
    school.people.set(hash, { ...students[index]!, studentId, isArchived: studentId === '1003' });
  }
  // 1001 fits only 01001 and is found. 1002 is refused because 01002 is listed too, while 01002
  // matches exactly. 1003 belongs to an archived person and resembles 01003, 1004 fits both 01004
  // and 001004, and 1005 is listed twice, so none of these gets an owner.
  const listed = ['1001', '1002', '01002', '1003', '1004', '1005', '1005'];
  await service.upload({
    files: [new File([], '1.png')],
    template: listed.map((idNumber, index) => ({ idNumber, fileName: `${index}.png` })),
    signal: new AbortController().signal,
    onStored: vi.fn(),
    onSubmitting: vi.fn(),
  });
  // A row without an owner has an empty hash, which finds nobody and gives undefined.
  const found = rows.map(({ personhash }) => school.people.get(personhash)?.studentId);
  expect(found).toEqual(['01001', undefined, '01002', undefined, undefined, undefined, undefined]);
});

it.each(['is cancelled', 'fails'])(
  'sends four files at a time, and leaves nothing behind when the upload %s',
  async ending => {
    const cancel = new AbortController();
    const counts = { started: 0, running: 0, most: 0 };
    async function uploadFile({ name }: File, jobId: string) {
      const isTenth = ++counts.started === 10;
      counts.most = Math.max(counts.most, ++counts.running);
      // Ends each upload in a later turn of the event loop, so that uploads overlap and finish in
      // the order they started.
      await new Promise(resolve => setTimeout(resolve));
      counts.running--;
      if (isTenth && ending === 'fails') throw new Error('The storage answered 500');
      // The tenth file is still stored after the abort, so there is something left for the backend
      // to delete.
      if (isTenth) cancel.abort();
      idPhotos(school).set(`temp/${jobId}/${name}`, { type: '', bytes: new Uint8Array() });
    }
    // uploadFile uses school, which gets its value only here. That works because nothing calls
    // uploadFile before the upload below starts.
    const { caller, school, service } = setUp(uploadFile);

    const upload = service.upload({
      files: Array.from({ length: 2000 }, (_, index) => new File([], `${index}.png`)),
      template: [],
      signal: cancel.signal,
      onStored: vi.fn(),
      onSubmitting: vi.fn(),
    });
    await expect(upload).rejects.toThrow();
    // When the tenth file ends, the seventh, eighth and ninth have already made way for three
    // more, hence 13. None is running any more, because the service waits for all its workers
    // before it rejects. Otherwise a late file could be stored after the deletion.
    expect(counts).toEqual({ started: 13, running: 0, most: 4 });
    // The service doesn't wait for its cancel request, so the files may disappear a little after
    // the rejection.
    await vi.waitFor(() => expect(idPhotos(school).size).toBe(0));
    // Moves the clock on first, because a check made at once could miss a notification that is
    // still to come.
    clock.advance(5000);
    expect(notificationsOf(school, caller)).toEqual([]);
  },
);
