export { REGION_TRANSPORT, RegionsService } from './regions-service.ts';
