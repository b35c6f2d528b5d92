/** A student in whose records every state occurs, so that each page has something of everything. */
export const DEMO_STUDENT = 'amara-okonkwo';
