import { Service, inject } from '@angular/core';
import { EMPTY, Observable, defer, delay, expand, from } from 'rxjs';
import { Video } from '#generated/services/video';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { uploadFileName } from './upload-file-name.ts';

/** The delay between an answer and the next question, in milliseconds. */
const STATUS_DELAY = 3000;
/**
 * The share of the progress for sending the file. The upload is complete only when the host has
 * accepted it.
 */
const SHARE_OF_SENDING = 0.98;

/** Uploads videos to their host, and reports their state until they can be played. */
@Service()
export class CloudflareVideoUploadService {
  private readonly client = grpcClient(Video);
  private readonly config = inject(AppConfigService);
  private readonly country = inject(AppCountryService);

  /** Returns a URL for uploading one file. */
  async getClientUploadUrl() {
    const { uploadUrl: url, uid, signedToken } = await this.client.newCloudflareUploadUrl({});
    return { url, uid, signedToken };
  }

  /** Emits the progress from 0 to 1. Unsubscribing cancels the upload. */
  uploadVideo(file: File, { url }: { readonly url: string }): Observable<number> {
    return new Observable(progress => {
      const address = new URL(url, location.href);
      // The service worker would keep the whole file in memory.
      address.searchParams.set('ngsw-bypass', 'true');
      const form = new FormData();
      form.set('file', file, uploadFileName(file.name, this.getMetaForFile()));

      // `fetch` doesn't report how much has been sent.
      const request = new XMLHttpRequest();
      request.open('POST', address);
      request.upload.addEventListener('progress', ({ loaded, total }) =>
        progress.next((loaded / total) * SHARE_OF_SENDING),
      );
      request.addEventListener('load', () => {
        if (request.status < 200 || request.status > 299) {
          progress.error(new Error(`The video host answered with ${request.status}`));
          return;
        }
        progress.next(1);
        progress.complete();
      });
      request.addEventListener('error', () =>
        progress.error(new Error('The video host could not be reached')),
      );
      request.send(form);
      return () => request.abort();
    });
  }

  /** Emits the state after each delay, and completes when the video is ready. */
  trackVideoStatus(uid: string) {
    const ask = () => defer(() => from(this.getVideoStatus(uid))).pipe(delay(STATUS_DELAY));
    return ask().pipe(expand(({ pctComplete }) => (pctComplete < 100 ? ask() : EMPTY)));
  }

  async getVideoStatus(uid: string) {
    const { pctComplete, thumbnail } = await this.client.getCloudflareVideoStatus({ uid });
    return { pctComplete, thumbnail };
  }

  private getMetaForFile() {
    return {
      country: this.country.appCountry() ?? '',
      environment: this.config.getValue('environment'),
      clientVersion: this.config.getValue('version'),
    };
  }
}
