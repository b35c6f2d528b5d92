/*
 * Answers the calls for details of linked Vimeo and YouTube videos with fixed data. Both go
 * through `describe`, which accepts only addresses that `videoSiteOf` recognizes and stores a
 * picture of the school as the thumbnail.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { videoSiteOf } from '#domain/content/video-site-of.ts';
import { StatusCode } from '#generated/common';
import { FeedVideoManager } from '#generated/services/feed_video_manager';
import { storeMotif } from '../home/seed-pictures.ts';
import { platformService } from '../platform-service.ts';
import type { School } from '../school.ts';

const SIZE = { width: 1280, height: 720 };

/** Returns the same details for every video, because the platform never opens the address. */
function describe(school: School, videoUrl: string) {
  // Fails before the picture is stored, so a wrong address leaves nothing behind.
  if (!videoSiteOf(videoUrl)) throw new ConnectError('This is no video', Code.InvalidArgument);
  const thumbnail = { url: `/${storeMotif(school, 'mask-happy')}`, ...SIZE };
  return { title: 'A linked video', body: 'Its description', ...SIZE, thumbnail };
}

export const linkedVideos = platformService(
  FeedVideoManager,
  {
    getPublicVimeoToken: 'signed in',
    getVimeoVideoData: 'signed in',
    getYouTubeVideoData: 'signed in',
  },
  school => ({
    getPublicVimeoToken: () => ({ status: StatusCode.OK, token: 'local' }),
    getVimeoVideoData({ videoUrl }) {
      // The Vimeo answer holds a list of thumbnails and the YouTube answer a single one, so the
      // thumbnail is taken out and wrapped here.
      const { thumbnail, ...video } = describe(school, videoUrl);
      return { videoUrl, ...video, thumbnail: [thumbnail] };
    },
    getYouTubeVideoData: ({ videoUrl, youTubeId }) => ({
      youTubeId,
      ...describe(school, videoUrl),
    }),
  }),
);
