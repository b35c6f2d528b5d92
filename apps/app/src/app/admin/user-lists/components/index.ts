export { PeopleUserListsComponent } from '../people-user-lists-component.ts';
