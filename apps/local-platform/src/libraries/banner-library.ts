import { BannerLibrary } from '#generated/services/banner_library';
import { platformService } from '../platform-service.ts';
import { STICKERS, stickerImage } from './stickers.ts';

export const bannerLibrary = platformService(BannerLibrary, { getAllByType: 'signed in' }, () => ({
  getAllByType: ({ type }) => ({
    banners: [...(type === 'STICKER' ? STICKERS.keys() : [])].map(bannerHash => ({
      bannerHash,
      type,
      image: stickerImage(bannerHash),
    })),
  }),
}));
