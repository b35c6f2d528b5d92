export { MediaService } from './media-service.ts';
