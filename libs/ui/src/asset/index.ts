export { addTimestampParam, toAssetUrl } from './asset-url.ts';
export { AssetUrlPipe } from './asset-url-pipe.ts';
export { fitSizeWithin, loadImage } from './image-size.ts';
export { type ImageReference, getImagePath, getImageUrl, getImageUrls } from './image-url.ts';
export { ImageUrlsPipe } from './image-urls-pipe.ts';
