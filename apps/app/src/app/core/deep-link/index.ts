export { DeepLinkService } from './deep-link-service.ts';
