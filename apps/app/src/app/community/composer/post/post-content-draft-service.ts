/*
 * Converts post drafts to the messages of the post backend and back, and gives the composer the
 * form, the rules and the preview card of a post. A loaded draft holds its pictures twice:
 * `assets` without empty entries for the form, and `storedAssets` exactly as the backend has them.
 * An update compares the edited pictures with the stored ones, so `submitUpdate` needs the draft
 * that `load` returned.
 */
import { Service, inject } from '@angular/core';
import { schema } from '@angular/forms/signals';
import { create } from '@bufbuild/protobuf';
import { isBlank } from '#domain/content/is-blank.ts';
import { LongCardViewSchema } from '#generated/content_view';
import { Post } from '#generated/services/post';
import { requiredText } from '#ui/form/required-text.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { toDeltas } from '#wire/delta/to-deltas.ts';
import { toListDeltas } from '#wire/delta/to-list-deltas.ts';
import { toAuthorView } from '#app/community/content/to-author-view.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { toCardPicture } from '../draft/to-card-picture.ts';
import { ContentInfoDraft } from '../draft/content-info-draft.ts';
import { BODY_LIMIT, HEADLINE_LIMIT, textLimit } from '../draft/text-limit.ts';
import { SlCreatePostComponent } from './sl-create-post-component.ts';

export interface PostDraft {
  /** The paths of the pictures, in their order. */
  readonly assets: readonly string[] | null;
  /** The pictures of a published post as they are stored, which may include empty entries. */
  readonly storedAssets?: readonly string[];
  // Both are HTML.
  readonly title: string;
  readonly body: string;
}

@Service()
export class PostContentDraftService extends ContentInfoDraft<PostDraft> {
  private readonly authInfo = inject(AuthInfoService);
  private readonly client = grpcClient(Post);
  readonly storagePrefix = 'PostContent';
  readonly overlayTitle = 'Create Post';
  readonly form = SlCreatePostComponent;
  /** At least one of the three fields needs a value. */
  readonly schema = schema<PostDraft>(path => {
    requiredText(path.title, {
      message: ComposerMessages.POST_MISSING,
      // The title carries the error for all three fields. It is required only while the body is
      // blank and there are no pictures, so a post with one picture and no text is valid.
      when: ({ valueOf }) => isBlank(valueOf(path.body)) && !valueOf(path.assets)?.length,
    });
    textLimit(path.title, HEADLINE_LIMIT, ComposerMessages.HEADLINE);
    textLimit(path.body, BODY_LIMIT, ComposerMessages.TEXT);
  });

  createEmptyDraft(): PostDraft {
    return { assets: [], title: '', body: '' };
  }

  async load(contentHash: string): Promise<PostDraft> {
    const query = { case: 'contentHash', value: contentHash } as const;
    const { asset, title, body } = await this.client.getInfo({ query });
    return { assets: asset.filter(Boolean), storedAssets: asset, title, body };
  }

  submitNew({ assets, title, body }: PostDraft) {
    return this.client.new({ asset: [...(assets ?? [])], title, body });
  }

  /** Returns the answer to the last change, whose verdict is about the whole post. */
  async submitUpdate(
    contentHash: string,
    { assets, title, body }: Partial<PostDraft>,
    { storedAssets = [] }: PostDraft,
  ) {
    // Without a change to the pictures, the stored list is compared with itself. Comparing with
    // the filtered `assets` of the saved draft would hide its empty entries.
    const [assetList = {}, erasures] = toListDeltas(storedAssets, assets ?? storedAssets);
    const texts = toDeltas({ title, body });
    // The first request is awaited before the erasures are sent, so these apply to a list that
    // already has the other changes.
    const saved = await this.client.update({ contentHash, ...texts, assetList });
    return erasures ? this.client.update({ contentHash, assetList: erasures }) : saved;
  }

  /**
   * Needs a signed-in person as the author. The pictures are prepared in parallel but keep their
   * order, and those without a result are left out.
   */
  async toCard({ assets, title, body }: PostDraft) {
    const pictures = await Promise.all((assets ?? []).map(toCardPicture));
    return create(LongCardViewSchema, {
      title,
      fullBody: body,
      image: pictures.filter(picture => !!picture),
      authorPersonView: toAuthorView(this.authInfo.authPerson()!),
      timestamp: BigInt(Date.now()),
    });
  }

  override hasTextContent = ({ title, body }: PostDraft) => !!(title || body);
  /**
   * Null and an empty list both mean that there is no picture.
   */
  override hasImageContent = ({ assets }: PostDraft) => !!assets?.length;
}
