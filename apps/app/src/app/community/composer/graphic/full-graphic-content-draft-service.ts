/*
 * Connects the draft of a full graphic with the backend and with its preview. A draft starts empty
 * or is loaded by its hash, and is sent whole when new but only as changes when updated. In
 * between, complete() fills in colors that suit the picture, and toCard() builds the card for the
 * preview from the same draft.
 */
import { Service, inject } from '@angular/core';
import { required, schema } from '@angular/forms/signals';
import { create } from '@bufbuild/protobuf';
import { Permission } from '#domain/role/permission.ts';
import { type PlainMessage, plainMessage } from '#domain/type/plain-message.ts';
import { LongInspirationCardViewSchema } from '#generated/content_view';
import {
  DeltaFullGraphicInfoSchema,
  type FullGraphicInfo,
  FullGraphicInfoSchema,
} from '#generated/full_graphic';
import { FullGraphic } from '#generated/services/full_graphic';
import { loadImage } from '#ui/asset/image-size.ts';
import { toAssetUrl } from '#ui/asset/asset-url.ts';
import { BLACK, dominantColor } from '#ui/color/dominant-color.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { toTypedDeltas } from '#wire/delta/to-typed-deltas.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { toCardPicture } from '../draft/to-card-picture.ts';
import { ContentInfoDraft } from '../draft/content-info-draft.ts';
import { FullGraphicStyleControl } from './full-graphic-style-control.ts';
import { SlCreateFullGraphicComponent } from './sl-create-full-graphic-component.ts';

/** The color is empty until it is taken from the picture. */
export type FullGraphicDraft = PlainMessage<FullGraphicInfo>;

@Service()
export class FullGraphicContentDraftService extends ContentInfoDraft<FullGraphicDraft> {
  private readonly client = grpcClient(FullGraphic);
  private readonly failures = inject(FailureService);
  readonly storagePrefix = 'FullGraphicContent';
  readonly overlayTitle = 'Create Full Graphic';
  readonly form = SlCreateFullGraphicComponent;
  /**
   * Only the picture is required. A missing color is no error, because complete() can find one.
   */
  readonly schema = schema<FullGraphicDraft>(path =>
    required(path.fullGraphicAsset, { message: ComposerMessages.PICTURE_MISSING }),
  );
  override readonly previewControls = [
    {
      title: ComposerMessages.GRAPHIC_STYLE,
      component: FullGraphicStyleControl,
      atLeastOne: [Permission.CONTENT_FULL_GRAPHIC_CREATE],
    },
  ];

  createEmptyDraft(): FullGraphicDraft {
    // Messages hold the size in single precision, where 0.6 is 0.6000000238418579. Rounding it
    // here keeps a new draft equal to the same value read back from a message.
    const styleGradientSize = Math.fround(0.6);
    return plainMessage(create(FullGraphicInfoSchema, { styleGradientSize }));
  }

  async load(contentHash: string): Promise<FullGraphicDraft> {
    const query = { case: 'contentHash', value: contentHash } as const;
    return plainMessage(await this.client.getInfo({ query }));
  }

  submitNew(draft: FullGraphicDraft) {
    return this.client.new(draft);
  }

  submitUpdate(contentHash: string, changes: Partial<FullGraphicDraft>) {
    const deltas = toTypedDeltas(DeltaFullGraphicInfoSchema, changes);
    // The hash comes after the spread, so no delta can replace the one that says which graphic to
    // update.
    return this.client.update({ ...deltas, contentHash });
  }

  /** Takes the color from a new picture, unless the author has chosen one. */
  override async complete({ fullGraphicAsset, styleBackgroundColor }: FullGraphicDraft) {
    // The result holds only the fields to change, so an empty one leaves the draft as it is. The
    // style switches stay untouched too, which matters for a graphic that was styled earlier.
    if (styleBackgroundColor) return {};
    const { color, isDark } = await this.findColor(toAssetUrl(fullGraphicAsset));
    return { styleBackgroundColor: color, styleLightContent: isDark, styleGradientOverlap: true };
  }

  private async findColor(url: string) {
    try {
      // Browsers let a script read the pixels of a picture from another origin only if it was
      // requested with CORS. The await has to stay inside the try, or a failed load would skip the
      // catch.
      return dominantColor(await loadImage(url, { crossOrigin: 'anonymous' }));
    } catch (error) {
      this.failures.report(error);
      // A picture that can't be read doesn't stop the completion: the draft gets a black
      // background and light content.
      return BLACK;
    }
  }

  async toCard(draft: FullGraphicDraft) {
    const image = await toCardPicture(draft.fullGraphicAsset);
    // Without a picture, the spread adds no image field at all.
    return create(LongInspirationCardViewSchema, {
      backgroundColor: draft.styleBackgroundColor,
      lightContent: draft.styleLightContent,
      gradientOverlap: draft.styleGradientOverlap,
      gradientSize: draft.styleGradientSize,
      ...(image && { image }),
      timestamp: BigInt(Date.now()),
    });
  }

  override hasTextContent = () => false;
  override hasImageContent = () => true;
}
