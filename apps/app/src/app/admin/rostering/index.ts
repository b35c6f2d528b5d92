export { RosterService } from './roster-service.ts';
