export { GroupsFacade } from './groups-facade.ts';
