export { metadataInterceptor } from './metadata-interceptor.ts';
