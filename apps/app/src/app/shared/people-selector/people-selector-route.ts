/** The selector's segment in the outlet "modal". The path of the form and its page follow it. */
export const PeopleSelectorRoute = { ROOT: 'people-selector' } as const;
