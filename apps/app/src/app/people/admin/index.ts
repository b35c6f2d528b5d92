export { AdminPeoplePageComponent } from './admin-people-page-component.ts';
