import type { FullGraphicInfo } from '#generated/full_graphic';
import { FullGraphic } from '#generated/services/full_graphic';
import { AUTHORING_ACCESS, authoringCalls } from '../content/authoring-calls.ts';
import { contentKind } from '../content/content-kind.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { platformService } from '../platform-service.ts';

const styleOf = (graphic: FullGraphicInfo) => ({
  backgroundColor: graphic.styleBackgroundColor,
  gradientOverlap: graphic.styleGradientOverlap,
  gradientSize: graphic.styleGradientSize,
  lightContent: graphic.styleLightContent,
});

export const fullGraphicKind = contentKind<FullGraphicInfo>({
  typeString: 'fullGraphic',
  text: () => '',
  pictures: ({ fullGraphicAsset }) => [fullGraphicAsset],
  shortView: (graphic, facts, { school }) => ({
    case: 'shortInspirationCard',
    value: {
      ...facts,
      ...styleOf(graphic),
      featuredImage: imageInfoOf(school, graphic.fullGraphicAsset),
    },
  }),
  longView: (graphic, facts, { school }) => ({
    case: 'longInspirationCard',
    value: { ...facts, ...styleOf(graphic), image: imageInfoOf(school, graphic.fullGraphicAsset) },
  }),
});

export const fullGraphicService = platformService(FullGraphic, AUTHORING_ACCESS, school =>
  authoringCalls(school, fullGraphicKind, {
    check(_actor, graphic) {
      // Throws if the path is missing or doesn't belong to an uploaded picture.
      imageInfoOf(school, graphic.fullGraphicAsset);
      return graphic;
    },
  }),
);
