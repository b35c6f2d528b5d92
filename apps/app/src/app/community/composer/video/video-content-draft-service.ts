import { Service, inject } from '@angular/core';
import { required, schema, validate } from '@angular/forms/signals';
import { create } from '@bufbuild/protobuf';
import { videoSiteOf } from '#domain/content/video-site-of.ts';
import { Permission } from '#domain/role/permission.ts';
import { type PlainMessage, plainMessage } from '#domain/type/plain-message.ts';
import { LongCardViewSchema } from '#generated/content_view';
import { Video } from '#generated/services/video';
import { type VideoInfo, VideoInfoSchema } from '#generated/video';
import { requiredText } from '#ui/form/required-text.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { toDeltas } from '#wire/delta/to-deltas.ts';
import { toAuthorView } from '#app/community/content/to-author-view.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { toCardPicture } from '../draft/to-card-picture.ts';
import { ContentInfoDraft } from '../draft/content-info-draft.ts';
import { BODY_LIMIT, HEADLINE_LIMIT, textLimit } from '../draft/text-limit.ts';
import { SlCreateVideoComponent } from './sl-create-video-component.ts';

/** A video is either linked by its URL or uploaded, with an ID at the host. */
export interface VideoDraft extends Omit<PlainMessage<VideoInfo>, 'customThumbnail'> {
  /** The URL of the video's own picture. The author may choose another one. */
  readonly ownThumbnail: string;
}

@Service()
export class VideoContentDraftService extends ContentInfoDraft<VideoDraft> {
  private readonly authInfo = inject(AuthInfoService);
  private readonly client = grpcClient(Video);
  private readonly permissions = inject(PermissionsService);
  readonly storagePrefix = 'VideoContent';
  readonly overlayTitle = 'Create Video';
  readonly form = SlCreateVideoComponent;
  readonly schema = schema<VideoDraft>(path => {
    validate(path.videoUrl, ({ value, valueOf }) =>
      valueOf(path.cloudflareUid) || videoSiteOf(value())
        ? undefined
        : {
            kind: 'noVideo',
            message: value() ? ComposerMessages.VIDEO_URL_ERROR : ComposerMessages.VIDEO_MISSING,
          },
    );
    required(path.videoThumbnail, { message: ComposerMessages.PREVIEW_MISSING });
    requiredText(path.title, {
      message: ComposerMessages.VIDEO_TITLE_MISSING,
      when: () => this.permissions.hasPermission(Permission.CONTENT_POST_SET_TITLE),
    });
    textLimit(path.title, HEADLINE_LIMIT, ComposerMessages.VIDEO_TITLE);
    textLimit(path.description, BODY_LIMIT, ComposerMessages.TEXT);
  });

  createEmptyDraft(): VideoDraft {
    const { customThumbnail, ...video } = plainMessage(create(VideoInfoSchema));
    return { ...video, ownThumbnail: '' };
  }

  async load(contentHash: string): Promise<VideoDraft> {
    const query = { case: 'contentHash', value: contentHash } as const;
    const { customThumbnail, ...video } = plainMessage(await this.client.getInfo({ query }));
    return { ...video, ownThumbnail: customThumbnail ? '' : video.videoThumbnail };
  }

  submitNew({ ownThumbnail, ...video }: VideoDraft) {
    const customThumbnail = video.videoThumbnail !== ownThumbnail;
    return this.client.new({ ...video, customThumbnail });
  }

  submitUpdate(contentHash: string, changes: Partial<VideoDraft>) {
    const { ownThumbnail, cloudflareSignedToken, ...fields } = changes;
    return this.client.update({ contentHash, ...toDeltas(fields) });
  }

  async toCard(draft: VideoDraft) {
    const { title, description, videoUrl, cloudflareUid, videoThumbnail } = draft;
    const picture = await toCardPicture(videoThumbnail);
    return create(LongCardViewSchema, {
      title,
      fullBody: description,
      videoUrl,
      cloudflareUid,
      cloudflareReady: true,
      image: picture ? [picture] : [],
      authorPersonView: toAuthorView(this.authInfo.authPerson()!),
      timestamp: BigInt(Date.now()),
    });
  }

  override hasTextContent = ({ title, description }: VideoDraft) => !!(title || description);
  override hasImageContent = () => true;
}
