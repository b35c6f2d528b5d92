/**
 * Use this name with `refreshOn`. It is restarted when a pass was created, answered, started, ended
 * or cancelled.
 */
export const HALL_PASSES_CHANGED = 'hall-passes';
