export { PeopleRosteringComponent } from './people-rostering-component.ts';
export { RosterService } from './roster-service.ts';
