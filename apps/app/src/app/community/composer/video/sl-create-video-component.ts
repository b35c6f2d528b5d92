import { Component, DestroyRef, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormField } from '@angular/forms/signals';
import { Code } from '@connectrpc/connect';
import { EMPTY, Subject, Subscription, catchError, debounceTime, from, switchMap } from 'rxjs';
import { videoSiteOf } from '#domain/content/video-site-of.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { callErrorOf } from '#ui/failure/failure-reason.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SlFileInputComponent } from '#ui/file-input/sl-file-input-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlTextareaComponent } from '#ui/rich-text/sl-textarea-component.ts';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { SlBodyInputComponent } from '#app/community/body-input/components/sl-body-input-component.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { ComposerDraft } from '../draft/composer-draft.ts';
import { BODY_LIMIT, HEADLINE_LIMIT, remainingHint } from '../draft/text-limit.ts';
import { CloudflareVideoUploadService } from './cloudflare-video-upload-service.ts';
import type { VideoDraft } from './video-content-draft-service.ts';
import { VideoDataService } from './video-data-service.ts';

/** How long typing has to pause before the address is looked up, in milliseconds. */
const LOOKUP_DELAY = 400;
const REFUSALS: readonly (Code | undefined)[] = [Code.NotFound, Code.PermissionDenied];

@Component({
  selector: 'sl-create-video',
  imports: [
    FormField,
    FormTextInputComponent,
    HasPermissionPipe,
    SlBodyInputComponent,
    SlBtnComponent,
    SlFileInputComponent,
    SlFileInputUploadComponent,
    SlTextareaComponent,
  ],
  templateUrl: './sl-create-video-component.html',
  styleUrls: ['../composer-form.css', './sl-create-video-component.css'],
})
export class SlCreateVideoComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly failures = inject(FailureService);
  private readonly host = inject(CloudflareVideoUploadService);
  private readonly lookups = new Subject<string>();
  private readonly videos = inject(VideoDataService);
  private running: Subscription | undefined;
  protected readonly draft = inject<ComposerDraft<VideoDraft>>(ComposerDraft);

  protected readonly messages = ComposerMessages;
  protected readonly headlineLimit = HEADLINE_LIMIT;
  protected readonly bodyLimit = BODY_LIMIT;
  protected readonly headlineHint = computed(() =>
    remainingHint(this.draft.value().title, HEADLINE_LIMIT),
  );

  protected readonly progress = this.draft.uploadProgress;
  protected readonly hasFile = computed(
    () => this.progress() !== undefined || !!this.draft.value().cloudflareUid,
  );
  protected readonly isProcessing = signal(false);
  protected readonly site = computed(() => videoSiteOf(this.draft.value().videoUrl)?.site);

  constructor() {
    this.lookups
      .pipe(
        debounceTime(LOOKUP_DELAY),
        switchMap(url => this.lookUp(url)),
        takeUntilDestroyed(),
      )
      .subscribe(thumbnail => this.setOwnThumbnail(thumbnail));
    // The composer was closed before the picture of the video was ready.
    if (!this.draft.value().videoThumbnail) this.findOwnThumbnail();
    this.destroyRef.onDestroy(() => this.running?.unsubscribe());
  }

  protected onVideoUrlChange(videoUrl: string): void {
    this.draft.patch({ videoUrl });
    this.setOwnThumbnail('');
    this.lookups.next(videoUrl);
  }

  /** A published video with a chosen picture doesn't say which one is its own. */
  protected onThumbnailChange(picture: string): void {
    if (!picture) this.findOwnThumbnail();
  }

  protected async onFileInput([file]: readonly File[]): Promise<void> {
    if (!file) return;
    this.running?.unsubscribe();
    const upload = new Subscription();
    this.running = upload;
    this.progress.set(0);
    try {
      const address = await this.host.getClientUploadUrl();
      // The user may have removed the file or closed the composer meanwhile.
      if (upload.closed) return;
      const sending = this.host.uploadVideo(file, address).subscribe({
        next: progress => this.progress.set(progress),
        error: (error: unknown) => this.failUpload(file, error),
        complete: () => {
          const { uid: cloudflareUid, signedToken: cloudflareSignedToken } = address;
          this.draft.patch({ cloudflareUid, cloudflareSignedToken, videoUrl: '' });
          this.setOwnThumbnail('');
          this.progress.set(undefined);
          this.followVideo(cloudflareUid);
        },
      });
      upload.add(sending);
    } catch (error) {
      if (!upload.closed) this.failUpload(file, error);
    }
  }

  protected removeVideo(): void {
    this.running?.unsubscribe();
    this.progress.set(undefined);
    this.isProcessing.set(false);
    this.draft.patch({ cloudflareUid: '', cloudflareSignedToken: '' });
    this.setOwnThumbnail('');
  }

  private findOwnThumbnail(): void {
    const { cloudflareUid, videoUrl } = this.draft.value();
    if (cloudflareUid) this.followVideo(cloudflareUid);
    else if (videoUrl) this.lookups.next(videoUrl);
  }

  private failUpload(file: File, error: unknown): void {
    this.progress.set(undefined);
    const retry = () => this.onFileInput([file]);
    this.failures.show(ComposerMessages.UPLOAD_FAILED, error, retry);
  }

  private followVideo(uid: string): void {
    this.running?.unsubscribe();
    this.isProcessing.set(true);
    this.running = this.host.trackVideoStatus(uid).subscribe({
      next: ({ pctComplete, thumbnail }) => {
        if (pctComplete >= 100) this.setOwnThumbnail(thumbnail);
      },
      error: (error: unknown) => {
        this.isProcessing.set(false);
        // Only the person who has uploaded a video may ask about it.
        if (REFUSALS.includes(callErrorOf(error)?.code)) return;
        const retry = () => this.followVideo(uid);
        this.failures.show(ComposerMessages.STATUS_FAILED, error, retry);
      },
      complete: () => this.isProcessing.set(false),
    });
  }

  private lookUp(videoUrl: string) {
    const site = videoSiteOf(videoUrl);
    if (!site) return EMPTY;
    return from(this.videos.findThumbnail(site, videoUrl)).pipe(
      catchError((error: unknown) => {
        const retry = () => this.lookups.next(videoUrl);
        this.failures.show(ComposerMessages.VIDEO_LOOKUP_FAILED, error, retry);
        return EMPTY;
      }),
    );
  }

  /** Keeps a picture that the author has chosen. */
  private setOwnThumbnail(ownThumbnail: string): void {
    const { videoThumbnail, ownThumbnail: before } = this.draft.value();
    const isCustom = videoThumbnail !== before;
    this.draft.patch({ ownThumbnail, ...(!isCustom && { videoThumbnail: ownThumbnail }) });
  }
}
