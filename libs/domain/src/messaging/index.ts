export { roleGroupsKey } from './role-groups-key.ts';
