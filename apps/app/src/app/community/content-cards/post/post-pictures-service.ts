/*
 * Deletes a single picture from a post, first on the screen and then on the server. The caller
 * hands over its own signal of pictures, which is changed in place, so its view follows at once.
 * At the end, the resulting list goes to `CardUpdatesService` under the post's context hash.
 */
import { Service, type WritableSignal, inject } from '@angular/core';
import type { ImageInfo } from '#generated/common';
import { Post } from '#generated/services/post';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { CardUpdatesService } from '#app/community/content/card-updates-service.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';

interface ShownPost {
  readonly contentHash: string;
  readonly contextHash: string;
  readonly pictures: WritableSignal<ImageInfo[]>;
}

@Service()
export class PostPicturesService {
  private readonly client = grpcClient(Post);
  private readonly failures = inject(FailureService);
  private readonly updates = inject(CardUpdatesService);

  /** Removes the picture at once. If the call fails, the picture returns and a message is shown. */
  async deletePicture({ contentHash, contextHash, pictures }: ShownPost, index: number) {
    const picture = pictures()[index];
    // An index of -1 or one past the end finds no picture, and nothing is sent.
    if (!picture) return;
    pictures.update(all => all.toSpliced(index, 1));
    const erase = { eraseOffset: BigInt(index), eraseString: picture.size['raw']?.path ?? '' };
    try {
      await this.client.update({ contentHash, assetList: { eraseInstruction: [erase] } });
    } catch (error) {
      // Goes back to its old place: removing index 1 from a, b, c leaves a, c, and this restores
      // a, b, c.
      pictures.update(all => all.toSpliced(index, 0, picture));
      this.failures.show(ContentCardsMessages.DELETE_PICTURE_FAILED, error);
    }
    // Also reached after a failure, in which case the restored list is passed on. With no picture
    // left, `featuredImage` becomes undefined.
    const image = pictures();
    this.updates.update(contextHash, { image, imageCount: image.length, featuredImage: image[0] });
  }
}
