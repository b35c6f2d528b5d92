export { homeroomToList, scheduleItemToList } from './my-class-lists.ts';
