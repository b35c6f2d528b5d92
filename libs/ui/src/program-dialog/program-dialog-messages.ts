export const ProgramDialogMessages = {
  ADD_QUESTION: 'Would you like to add the program',
  TO: 'to',
  REMOVE_QUESTION: 'Would you like to remove the program',
  FROM: 'from',
  START_DATE: 'Content Start Date',
  ADD: 'Add',
  REMOVE: 'Remove',
  CANCEL: 'Cancel',
} as const;

export interface ProgramDialogData {
  readonly programName: string;
  readonly sorlaName: string;
}
