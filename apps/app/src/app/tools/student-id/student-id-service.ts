import { Service, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable } from 'rxjs';
import { StudentIdPresetSize } from '#domain/student-id/student-id-image-path.ts';
import { StudentIdManager } from '#generated/services/student_id_manager';
import type { StudentSection } from '#generated/student_schedule';
import { FailureService } from '#ui/failure/failure-service.ts';
import { canRetry } from '#ui/failure/failure-reason.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { toDeltas } from '#wire/delta/to-deltas.ts';
import { AuthActions } from '#app/session/auth-store.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import type { PhotoChange } from '#app/shared/student-id-image/inject-photo-uploader.ts';
import { StudentIdImageService } from '#app/session/id-photo/student-id-image-service.ts';
import { OfflineIdStore } from './offline-id-store.ts';
import { type StudentIdData, toStudentIdData } from './student-id-data.ts';

/** The fields to change. Missing fields stay as they are. */
export interface StudentIdUpdate {
  readonly personHash: string;
  readonly active?: boolean;
  readonly tempPhoto?: boolean;
  readonly printId?: boolean;
  readonly studentIdNumber?: string;
  readonly displayName?: string;
  readonly firstName?: string;
  readonly lastName?: string;
  readonly fileName?: string;
  readonly imageUrl?: string;
}

/**
 * How long to wait for the backend before showing the copy, in milliseconds. It avoids a flash of
 * "Offline".
 */
const OFFLINE_COPY_DELAY = 300;

/** Reads and changes single IDs. */
@Service()
export class StudentIdService {
  private readonly auth = inject(AuthInfoService);
  private readonly client = grpcClient(StudentIdManager);
  private readonly failures = inject(FailureService);
  private readonly images = inject(StudentIdImageService);
  private readonly offline = inject(OfflineIdStore);
  private readonly store = inject(Store);

  /**
   * Emits an ID in up to three steps: the copy on this device if the backend is slow or can't be
   * reached, the fresh record, and that record with its photo. Without a hash it is the user's own
   * ID, the only one with a copy. Unsubscribing releases the URLs of the pictures.
   */
  read(personHash = ''): Observable<StudentIdData> {
    return new Observable(subscriber => {
      const reading = new AbortController();
      const urls: string[] = [];
      const toUrl = (picture: Blob) => {
        urls.push(URL.createObjectURL(picture));
        return urls.at(-1)!;
      };
      this.load(personHash, id => subscriber.next(id), toUrl, reading.signal).catch(
        (error: unknown) => reading.signal.aborted || subscriber.error(error),
      );
      return () => {
        reading.abort();
        for (const url of urls) URL.revokeObjectURL(url);
      };
    });
  }

  async readCurrentClasses(personHash: string): Promise<readonly StudentSection[]> {
    return (await this.client.readStudentId({ personHash })).currentClass;
  }

  async updateStudentId({ personHash, imageUrl = '', ...changes }: StudentIdUpdate): Promise<void> {
    await this.client.updateStudentId({ personHash, assetPath: imageUrl, ...toDeltas(changes) });
    if (this.isOwn(personHash)) await this.offline.delete();
  }

  /** Saves the result of the photo uploader in a person's ID, and resolves to its new file name. */
  async changePhoto(personHash: string, change: PhotoChange): Promise<string> {
    const { fileName = '', previewUrl = '' } = 'fileName' in change ? change : {};
    if (fileName) await this.updateStudentId({ personHash, fileName, imageUrl: previewUrl });
    else await this.client.deleteStudentIdImage({ personHash });

    const user = this.auth.authPerson();
    if (user && this.isOwn(personHash)) {
      if (!fileName) await this.offline.delete();
      const authPerson = { ...user, filename: fileName };
      this.store.dispatch(AuthActions.updatedAuthPerson({ authPerson }));
    }
    return fileName;
  }

  private async load(
    personHash: string,
    publish: (id: StudentIdData) => void,
    toUrl: (picture: Blob) => string,
    signal: AbortSignal,
  ): Promise<void> {
    const isOwn = this.isOwn(personHash);
    const copy = isOwn ? await this.offline.restore(toUrl) : undefined;
    const timer = copy && setTimeout(() => publish(copy), OFFLINE_COPY_DELAY);
    let id: StudentIdData;
    try {
      id = toStudentIdData(await this.client.readStudentId({ personHash }));
    } catch (error) {
      if (!copy || !canRetry(error)) throw error;
      this.failures.report(error);
      publish(copy);
      return;
    } finally {
      clearTimeout(timer);
    }
    // Another person or Sorla may be using the storage by now.
    signal.throwIfAborted();
    if (isOwn && id.personHash) void this.offline.save(id, signal);
    publish({ ...id, idPhoto: copy?.fileName === id.fileName ? copy.idPhoto : '' });

    const photo = await this.fetchPhoto(id.fileName);
    signal.throwIfAborted();
    if (!photo) return;
    if (isOwn) void this.offline.savePhoto(id.fileName, photo);
    publish({ ...id, idPhoto: toUrl(photo) });
  }

  private fetchPhoto(fileName: string): Promise<Blob | null> {
    return this.images
      .getStudentIdImageAsBlob(fileName, StudentIdPresetSize.ID_FULL)
      .catch((cause: unknown) => {
        this.failures.report(new Error('Error getting student id images', { cause }));
        return null;
      });
  }

  private isOwn(personHash: string): boolean {
    return !personHash || personHash === this.auth.authPersonHash();
  }
}
