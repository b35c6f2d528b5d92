/*
 * Adds video uploads to the shared authoring calls and passes them `check`, which tests a written
 * video and returns it in the form to store. An upload starts with a new URL, is polled for its
 * state and is finished in `check` when a video first refers to it.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { videoSiteOf } from '#domain/content/video-site-of.ts';
import { Permission } from '#domain/role/permission.ts';
import type { VideoInfo } from '#generated/video';
import { Video } from '#generated/services/video';
import { callerOf } from '../caller.ts';
import { AUTHORING_ACCESS, authoringCalls } from '../content/authoring-calls.ts';
import { TEXT_LIMITS, allowedHtml, requireLength } from '../content/written-text.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { platformService } from '../platform-service.ts';
import { type SchoolActor, requireRight } from '../roles/actor-of.ts';
import { checkVideo, createUpload, finishVideo } from './video-host.ts';
import { videoKind } from './video.ts';

function check(actor: SchoolActor, video: VideoInfo, before?: VideoInfo): VideoInfo {
  const { title, description, videoUrl, cloudflareUid } = video;
  // An empty or unchanged title needs no right, so people without it can still edit the rest of a
  // video.
  const hasNewTitle = !!title && title !== before?.title;
  requireRight(!hasNewTitle || actor.has(Permission.CONTENT_POST_SET_TITLE));
  requireLength(title, TEXT_LIMITS.headline);
  requireLength(description, TEXT_LIMITS.body);
  // Only a new upload is finished, because `finishVideo` accepts nobody but its uploader. Without
  // this comparison, a colleague who edits the video later would get NotFound.
  const isNewUpload = !!cloudflareUid && cloudflareUid !== before?.cloudflareUid;
  if (isNewUpload) finishVideo(actor.school, cloudflareUid, actor.person.hash);
  else if (!cloudflareUid && !videoSiteOf(videoUrl)) {
    throw new ConnectError('This is no video', Code.InvalidArgument);
  }
  // The video's own picture is a URL, while a chosen one is an asset path.
  const videoThumbnail = video.videoThumbnail.replace(/^\//, '');
  imageInfoOf(actor.school, videoThumbnail);
  // Unchanged text is kept as stored and isn't filtered again by the rights of whoever edits the
  // video now.
  const isSameText = description === before?.description;
  const html = isSameText ? description : allowedHtml(actor, description);
  return { ...video, videoThumbnail, description: html };
}

export const videoAuthoring = platformService(
  Video,
  {
    ...AUTHORING_ACCESS,
    newCloudflareUploadUrl: [Permission.VIDEO_UPLOAD],
    getCloudflareVideoStatus: [Permission.VIDEO_UPLOAD],
  },
  school => ({
    ...authoringCalls(school, videoKind, { check }),
    newCloudflareUploadUrl: (_request, context) => createUpload(school, callerOf(context).hash),
    getCloudflareVideoStatus: ({ uid }, context) => checkVideo(school, uid, callerOf(context).hash),
  }),
);
