import type { Banner, Banner_HeadlineOptions } from '#generated/banner';
import { BannerType } from '#domain/banner/banner-type.ts';
import { withHeadlineSizes } from '#domain/banner/with-headline-sizes.ts';
import { getImagePath } from '#ui/asset/image-url.ts';
import { ALIGNMENTS, ANCHORS } from './banner-admin-service.ts';

export const BANNER_TYPES = [
  { label: 'Event', value: BannerType.EVENT },
  { label: 'Challenge Header', value: BannerType.CHALLENGE_HEADER },
  { label: 'Challenge Response Background', value: BannerType.CHALLENGE_BG },
  { label: 'Badge', value: BannerType.BADGE },
  { label: 'Sticker', value: BannerType.STICKER },
  { label: 'Hall Pass', value: BannerType.HALL_PASS },
];

/** Sizes are percentages of the banner's width, offsets are fractions of its width and height. */
const NEW_HEADLINE: Omit<Banner_HeadlineOptions, '$typeName'> = {
  offsetX: 0.08,
  offsetY: 0.12,
  anchor: ANCHORS[0]!.value,
  align: ALIGNMENTS[0]!.value,
  fontFamily: '',
  fontColor: '#ffffff',
  fontWeight: '',
  italic: false,
  /** With 0, the font determines the line height. */
  lineHeight: 0,
  minFontSize: 4,
  maxFontSize: 8,
};

export type BannerFormValue = ReturnType<typeof toBannerForm>;

/** Returns the values of the banner, or those for a new one. */
export function toBannerForm(banner?: Banner) {
  const isKnown = BANNER_TYPES.some(({ value }) => value === banner?.type);
  return {
    asset: getImagePath(banner?.image),
    allowsHeadline: !banner || !!banner.headlineOptions,
    headline: banner?.headlineOptions ? readHeadline(banner.headlineOptions) : NEW_HEADLINE,
    type: isKnown ? banner!.type : (BannerType.EVENT as string),
    reference: '',
    category: [...(banner?.category ?? [])],
    keyword: [...(banner?.keyword ?? [])],
  };
}

/** Messages contain numbers in single precision, so 0.08 is received as 0.0799…. Round them. */
function readHeadline({ $typeName, $unknown, ...options }: Banner_HeadlineOptions) {
  const round = (value: unknown) =>
    typeof value === 'number' ? Math.round(value * 1000) / 1000 : value;
  return Object.fromEntries(
    Object.entries(withHeadlineSizes(options)).map(([key, value]) => [key, round(value)]),
  ) as unknown as typeof NEW_HEADLINE;
}
