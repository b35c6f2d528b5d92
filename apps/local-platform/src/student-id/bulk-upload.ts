import { randomUUID } from 'node:crypto';
import { Code, ConnectError } from '@connectrpc/connect';
import { addSeconds } from 'date-fns/addSeconds';
import { Permission } from '#domain/role/permission.ts';
import {
  StudentIdImagePath,
  TempImageDirectory,
} from '#domain/student-id/student-id-image-path.ts';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { StudentIdManager } from '#generated/services/student_id_manager';
import type { BulkIdImageUploadRow } from '#generated/student_id';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { signedFileUrl } from '../hosted/serve-files.ts';
import { groupBy } from '../lists/group-by.ts';
import { toWorkbook } from '../lists/to-workbook.ts';
import { notify } from '../notifications/notify.ts';
import { platformService } from '../platform-service.ts';
import { runLater } from '../run-later.ts';
import { type Person, type School, schoolData } from '../school.ts';
import { changeMarks } from './id-marks.ts';
import { idPhotos, setPhoto, storePhoto } from './id-photos.ts';
import { idHolders } from './list-calls.ts';
import { type Upload, toPhoto, unpack } from './read-uploads.ts';

const JOB_SECONDS = 2;
const ADMINISTERS = [Permission.ADMINISTER_STUDENT_ID] as const;

type Failure = readonly [fileName: string, reason: string];

const errorReports = schoolData(() => new Map<string, { owner: string; failures: Failure[] }>());

export const bulkUpload = platformService(
  StudentIdManager,
  { bulkIdImageUpload: ADMINISTERS },
  school => ({
    bulkIdImageUpload({ jobId, rows, isCanceled }, context) {
      const caller = callerOf(context);
      const files = takeFiles(school, jobId);
      if (isCanceled) return {};
      if (!files.length) throw new ConnectError('No file was uploaded', Code.FailedPrecondition);
      runLater(school, addSeconds(clock.now(), JOB_SECONDS), () =>
        runJob(school, caller, files.flatMap(unpack), rows),
      );
      return { rows };
    },
  }),
);

export const errorReportCalls = platformService(
  StatsReportManager,
  { downloadErrorReport: ADMINISTERS },
  school => ({
    async downloadErrorReport({ id }, context) {
      const report = errorReports(school).get(id);
      if (report?.owner !== callerOf(context).hash) {
        throw new ConnectError('There is no such report', Code.NotFound);
      }
      const workbook = await toWorkbook('Errors', [['File name', 'Error'], ...report.failures]);
      idPhotos(school).set(`${TempImageDirectory}/${id}.xlsx`, workbook);
      const path = StudentIdImagePath.getFilePath(`${id}.xlsx`, TempImageDirectory, school.hash);
      return { signedUrl: signedFileUrl(school, path), filename: 'photo-upload-errors.xlsx' };
    },
  }),
);

/** Removes a job's files from the temporary directory and returns them. */
function takeFiles(school: School, jobId: string): Upload[] {
  const prefix = `${TempImageDirectory}/${jobId}/`;
  const stored = [...idPhotos(school)].filter(([path]) => path.startsWith(prefix));
  for (const [path] of stored) idPhotos(school).delete(path);
  return stored.map(([path, { bytes }]) => ({ name: path.slice(prefix.length), bytes }));
}

/** A Mac writes an accent as a character of its own. */
const keyOf = ({ name }: Pick<Upload, 'name'>): string => name.normalize('NFC').toLowerCase();

/** With rows, they assign the files to people. Without rows, a file's name is the ID number. */
function runJob(
  school: School,
  caller: Person,
  uploads: readonly Upload[],
  rows: readonly BulkIdImageUploadRow[],
): void {
  const holders = idHolders(school, caller);
  const byHash = new Map(holders.map(person => [person.hash, person]));
  const byNumber = new Map(holders.filter(one => one.studentId).map(one => [one.studentId, one]));
  const byName = groupBy(uploads, keyOf);
  const named = new Set(rows.map(({ fileName }) => keyOf({ name: fileName })));
  const failures: Failure[] = [];
  let success = 0;

  function match(upload: Upload, person: Person | undefined, whyNobody: string): void {
    const photo = toPhoto(upload);
    if (typeof photo === 'string' || !person) {
      failures.push([upload.name, typeof photo === 'string' ? photo : whyNobody]);
      return;
    }
    const name = `${person.hash}.${photo.extension}`;
    storePhoto(school, name, photo.file);
    setPhoto(school, person.hash, name);
    changeMarks(school, person, { tempPhoto: false });
    success++;
  }

  for (const { personhash, fileName, error } of rows) {
    const [upload, another] = byName.get(keyOf({ name: fileName })) ?? [];
    // Photos in different folders may have one name.
    if (another) failures.push([fileName, 'Several photos have this name']);
    else if (upload) match(upload, byHash.get(personhash), error || 'Unknown person');
    else failures.push([fileName, error || 'This file was not uploaded']);
  }
  for (const upload of uploads.filter(one => !named.has(keyOf(one)))) {
    const number = upload.name.replace(/\.[^.]*$/, '');
    if (rows.length) match(upload, undefined, 'The template does not name this file');
    else match(upload, byNumber.get(number), `Unknown ID number ${number}`);
  }

  const reportId = failures.length ? randomUUID() : undefined;
  if (reportId) errorReports(school).set(reportId, { owner: caller.hash, failures });
  notify(school, [caller], {
    notificationType: 'ID_UPLOADS',
    title: reportId ? 'Some ID photos could not be matched' : 'ID photos uploaded',
    body: `${success} matched${reportId ? `, ${failures.length} failed` : ''}`,
    metadata: { success, failed: failures.length, reportId },
  });
}
