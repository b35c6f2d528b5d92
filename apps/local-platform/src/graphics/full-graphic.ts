import type { FullGraphicInfo } from '#generated/full_graphic';
import { contentKind } from '../content/content-kind.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';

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
