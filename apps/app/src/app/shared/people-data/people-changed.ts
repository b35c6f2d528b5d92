/**
 * The name under which lists register with `StreamManager` to reload after people were added,
 * changed or archived.
 */
export const PEOPLE_CHANGED = 'PeopleChanged';
