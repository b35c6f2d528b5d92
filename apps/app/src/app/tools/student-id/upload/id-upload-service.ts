import { Service, inject } from '@angular/core';
import { idNumberFinder, withoutZeros } from '#domain/student-id/id-number-finder.ts';
import { StudentIdManager } from '#generated/services/student_id_manager';
import type { PersonIdentityListItem } from '#generated/student_id';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { StudentIdImageService } from '#app/session/id-photo/student-id-image-service.ts';
import { IdUploadMessages } from './id-upload-messages.ts';
import type { TemplateRow } from './validate-template-file.ts';

/** Leaves two of the browser's six connections to the rest of the page. */
const PARALLEL_UPLOADS = 4;

export interface BulkUpload {
  readonly files: readonly File[];
  /** Empty if the file names are ID numbers. */
  readonly template: readonly TemplateRow[];
  readonly signal: AbortSignal;
  readonly onStored: () => void;
  /** Called when the upload can't be cancelled any more. */
  readonly onSubmitting: () => void;
}

/** Stores many photos and has the backend match them to people. */
@Service()
export class IdUploadService {
  private readonly client = grpcClient(StudentIdManager);
  private readonly country = inject(AppCountryService);
  private readonly failures = inject(FailureService);
  private readonly images = inject(StudentIdImageService);

  /** Resolves once every file is stored and the job is accepted. Rejects on a failure or an abort. */
  async upload(upload: BulkUpload): Promise<void> {
    const job = {
      jobId: crypto.randomUUID(),
      countryCode: this.country.appCountry() ?? '',
      isBulkUpload: true,
    };
    try {
      const rows = await this.toRows(upload.template);
      await this.storeAll(upload, job.jobId);
      upload.signal.throwIfAborted();
      upload.onSubmitting();
      await this.client.bulkIdImageUpload({ ...job, rows });
    } catch (error) {
      // Makes the backend delete the files that were stored so far.
      this.client.bulkIdImageUpload({ ...job, isCanceled: true }).catch(this.failures.report);
      throw error;
    }
  }

  private async storeAll({ files, signal, onStored }: BulkUpload, jobId: string): Promise<void> {
    const queue = files.values();
    const errors: unknown[] = [];
    const work = async () => {
      for (const file of queue) {
        if (signal.aborted || errors.length) return;
        await this.images
          .uploadFile(file, jobId)
          .then(onStored, (error: unknown) => errors.push(error));
      }
    };
    await Promise.all(Array.from({ length: PARALLEL_UPLOADS }, work));
    if (errors.length) throw errors[0];
  }

  /** Also sends rows with an unknown number, so that they appear in the error report. */
  private async toRows(template: readonly TemplateRow[]) {
    if (!template.length) return [];
    const { rows } = await this.client.getPersonIdentityList({});
    const findOwner = photoOwnerFinder(rows, template);
    return template.map(({ idNumber, fileName }) => {
      const personhash = findOwner(idNumber)?.personHash ?? '';
      return {
        personhash,
        fileName,
        error: personhash ? '' : IdUploadMessages.UNKNOWN_ID(idNumber),
      };
    });
  }
}

/**
 * Returns a function that finds whose photo a row of the template names. If the number is there only
 * without its zeros, no other row may have a similar one: no photo is better than that of somebody
 * else.
 */
function photoOwnerFinder(
  people: readonly PersonIdentityListItem[],
  template: readonly TemplateRow[],
) {
  const find = idNumberFinder(people);
  const counts = new Map<string, number>();
  for (const { idNumber } of template) {
    const number = withoutZeros(idNumber);
    counts.set(number, (counts.get(number) ?? 0) + 1);
  }
  return (idNumber: string): PersonIdentityListItem | undefined => {
    const [owner, another] = find(idNumber);
    const isSure = owner?.studentId === idNumber || counts.get(withoutZeros(idNumber)) === 1;
    return isSure && !another ? owner : undefined;
  };
}
