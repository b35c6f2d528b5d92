import type { VideoInfo } from '#generated/video';
import { contentKind } from '../content/content-kind.ts';
import { assets } from '../file-upload/assets.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import type { School } from '../school.ts';

/**
 * Returns the path of a processed upload at the video host. Until the file exists, the video counts
 * as being processed.
 */
export const videoPathOf = (uid: string): string => `local-platform/assets/video-${uid}`;

function sharedFields(school: School, video: VideoInfo) {
  const { title, videoUrl, videoThumbnail, cloudflareUid } = video;
  const cloudflareReady = !!cloudflareUid && assets(school).has(videoPathOf(cloudflareUid));
  return {
    title,
    videoUrl,
    cloudflareUid,
    cloudflareReady,
    cloudflareVideoUrl: cloudflareReady ? `/${videoPathOf(cloudflareUid)}` : '',
    image: videoThumbnail ? [imageInfoOf(school, videoThumbnail)] : [],
  };
}

export const videoKind = contentKind<VideoInfo>({
  typeString: 'video',
  text: ({ title, description }) => `${title}\n${description}`,
  pictures: ({ videoThumbnail }) => [videoThumbnail].filter(Boolean),
  files: ({ cloudflareUid }) => (cloudflareUid ? [videoPathOf(cloudflareUid)] : []),
  shortView(video, facts, { school }) {
    const fields = sharedFields(school, video);
    const [featuredImage] = fields.image;
    return {
      case: 'shortCard',
      value: {
        ...facts,
        ...fields,
        body: video.description,
        ...(featuredImage && { featuredImage }),
      },
    };
  },
  longView: (video, facts, { school }) => ({
    case: 'longCard',
    value: { ...facts, ...sharedFields(school, video), fullBody: video.description },
  }),
});
