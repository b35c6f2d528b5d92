export { FtueService } from './ftue-service.ts';
