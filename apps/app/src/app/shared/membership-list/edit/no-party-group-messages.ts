/**
 * Holds the wording of the no-party group editor, from its titles and checkbox labels to the
 * delete confirmation and the failure messages; `as const` makes the entries read-only to the type
 * checker, so a text can be changed only here.
 */
export const NoPartyGroupMessages = {
  MODAL_TITLE_CREATE: 'Create No Party Group',
  MODAL_TITLE_EDIT: 'Edit No Party Group',
  MODAL_HEADER: 'This group will be created in both Hall Pass and FlexTime modules',
  NAME: 'Name',
  CHECKBOX_SECTION_LABEL: 'Make active for the following module(s):',
  CHECKBOX_SECTION_SECONDARY_LABEL: 'This group will be made active for each selected option',
  HALLPASS_CHECKBOX_LABEL: 'Hall Pass',
  FLEXTIME_CHECKBOX_LABEL: 'FlexTime',
  DELETE_BUTTON_LABEL: 'Delete',
  DELETE_CONFIRM_TITLE: 'Are you sure you want to delete this no party group?',
  DELETE_CONFIRM_MESSAGE:
    'Deleting this group will remove it from both Hall Pass and FlexTime modules',
  RECORD_EDIT_FORM_ERROR: 'Please fix the errors in the form to continue',
  SAVE_FAILED: 'The no party group could not be saved',
  DELETE_FAILED: 'The no party group could not be deleted',
} as const;
