/** The name that `StreamManager` restarts after people were added, changed or archived. */
export const PEOPLE_CHANGED = 'PeopleChanged';
