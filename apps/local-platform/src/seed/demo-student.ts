/**
 * The student whose records have every possible state, so that each of her pages shows something.
 */
export const DEMO_STUDENT = 'amara-okonkwo';
