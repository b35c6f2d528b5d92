export const SelectionAssignerMessages = {
  BACK: 'Back',
  SUBMIT: 'Choose people',
  SUBMIT_FAILED: 'This could not be assigned',
  LOADING: 'Loading',
  LOAD_FAILED: 'The choices could not be loaded',
  NOT_OFFERED: 'This cannot be assigned here',
} as const;
