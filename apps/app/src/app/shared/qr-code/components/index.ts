export { ImageViewerComponent, type ImageViewerData } from './image-viewer-component.ts';
