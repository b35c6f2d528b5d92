import { create } from '@bufbuild/protobuf';
import { type Banner, BannerSchema } from '#generated/banner';
import { regionData } from '../region.ts';
import type { School } from '../school.ts';
import { LIBRARY_PICTURES, imageOf } from './library-pictures.ts';

const ARCHIVED = new Set(['event-bell', 'event-tennis-ball', 'event-film-slate', 'event-ghost']);

const headlineAt = (anchor: number) => ({
  anchor,
  align: anchor % 3,
  offsetX: 0.06,
  offsetY: 0.12,
  fontColor: '#ffffff',
  fontWeight: '800',
  lineHeight: 1.1,
  minFontSize: 4,
  maxFontSize: 7,
});

/**
 * The banners by hash, in the order in which they are offered. Also contains the deleted banners,
 * and the references that identify the same banner in other environments.
 */
export const banners = regionData(() => {
  const library = new Map<string, Banner>();
  for (const picture of LIBRARY_PICTURES) {
    const { name, kind, category, keywords, anchor } = picture;
    if (kind === 'POLL_STYLE') continue;
    const banner = create(BannerSchema, {
      bannerHash: name,
      type: kind,
      image: imageOf(picture),
      category: [category],
      keyword: [...keywords],
      archived: ARCHIVED.has(name),
      ...(anchor !== undefined && { headlineOptions: headlineAt(anchor) }),
    });
    library.set(name, banner);
  }
  return { library, deleted: new Map<string, Banner>(), references: new Map<string, string>() };
});

/** Also returns archived and deleted banners, because existing content still uses them. */
export function bannerOf({ region }: School, hash = ''): Banner | undefined {
  const { library, deleted } = banners(region);
  return library.get(hash) ?? deleted.get(hash);
}
