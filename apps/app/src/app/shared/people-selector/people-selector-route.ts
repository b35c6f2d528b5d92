/** The selector's segment in the outlet "modal"; the form's path and its page follow. */
export const PeopleSelectorRoute = { ROOT: 'people-selector' } as const;
