export { RegionsService } from './regions-service.ts';
