import { Service, inject } from '@angular/core';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { FileUploadManager } from '#app/shared/file-upload/file-upload-manager.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import { IMAGE_UPLOAD_ACCEPT } from '#domain/file/matches-accept.ts';
import { Profile } from '#generated/services/profile';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';

/** The analytics event under which a flow reports its failures. */
export type SignUpFlow = 'CreateSorlaFlow' | 'JoinFlow';

/** Stores the pictures chosen during sign-up, which have to wait until the person is signed in. */
@Service()
export class SignUpImagesService {
  private readonly analytics = inject(AnalyticsService);
  private readonly failures = inject(FailureService);
  private readonly profile = grpcClient(Profile);
  private readonly sorla = inject(SorlaFacade);
  private readonly sorlaService = inject(SorlaService);
  private readonly uploads = inject(FileUploadManager);

  /**
   * Never rejects: the account exists by now, and a missing picture must not keep its owner out.
   * `avatar` is a file to upload or an asset ID.
   */
  async apply(flow: SignUpFlow, avatar: File | string, logo: File | undefined): Promise<void> {
    const reportAs = (prefix: string) => (error: unknown) => {
      this.failures.report(error);
      const message = error instanceof Error ? error.message : String(error);
      this.analytics.logEvent(flow, { error: prefix + message });
    };
    await Promise.all([
      avatar ? this.applyAvatar(avatar).catch(reportAs('PersonAvatarUploadFail:')) : undefined,
      logo && this.applyLogo(logo).catch(reportAs('SorlaLogoUploadFail:')),
    ]);
  }

  private async applyAvatar(avatar: File | string): Promise<void> {
    const asset =
      typeof avatar === 'string'
        ? avatar
        : await this.uploads.uploadFile(avatar, IMAGE_UPLOAD_ACCEPT);
    await expectOk(this.profile.updateProfileImage({ asset }));
  }

  private async applyLogo(logo: File): Promise<void> {
    const asset = await this.uploads.uploadFile(logo, IMAGE_UPLOAD_ACCEPT);
    const { sorlaImageInfo } = await this.sorlaService.updateSorlaImage('', asset);
    await this.sorla.setSorlaImageUrl(getImageUrl(sorlaImageInfo));
  }
}
