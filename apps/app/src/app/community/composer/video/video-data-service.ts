import { Service } from '@angular/core';
import type { VideoSite } from '#domain/content/video-site-of.ts';
import { FeedVideoManager } from '#generated/services/feed_video_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';

/** Looks up data about linked videos. */
@Service()
export class VideoDataService {
  private readonly client = grpcClient(FeedVideoManager);

  /** Returns the URL of the video's own picture in the largest available size. */
  async findThumbnail({ site, id }: VideoSite, videoUrl: string): Promise<string> {
    if (site === 'yt') {
      const { thumbnail } = await this.client.getYouTubeVideoData({ videoUrl, youTubeId: id });
      return thumbnail?.url ?? '';
    }
    const { token: clientToken } = await expectOk(this.client.getPublicVimeoToken({}));
    const { thumbnail } = await this.client.getVimeoVideoData({ videoUrl, clientToken });
    return thumbnail.toSorted((a, b) => b.width - a.width)[0]?.url ?? '';
  }
}
