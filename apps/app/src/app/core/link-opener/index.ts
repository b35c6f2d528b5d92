export { LinkOpenerService } from './link-opener-service.ts';
