export { PeopleRosteringComponent } from '../people-rostering-component.ts';
