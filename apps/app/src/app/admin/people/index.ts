export { PeopleManagerService } from './people-manager-service.ts';
export { personFormLink } from './people-route.ts';
