/*
 * Holds the texts for the lists and editors of behavior and consequence types, as plain constant
 * objects. The two list objects share the keys for tooltip, button, errors and columns, so the
 * same reading code fits both. The two editor objects get their success and failure texts from one
 * helper and add their own labels, while TypeFieldMessages has the labels that both editors need.
 * In the editor instructions, the dollar placeholders stand in ordinary quotes, so they reach the
 * screen as literal text; as template literals they would be looked up as variables.
 */
import { BmMessages } from '../bm-messages.ts';

/**
 * These texts name neither behaviors nor consequences, so they suit both kinds of list.
 */
export const BmTypesListMessages = {
  COLUMN_TITLE_STATUS: 'Active',
  COLUMN_TITLE_EDIT: 'Edit',
  // The flag chooses the last word: the name Kindness with false gives "Successfully set Kindness
  // to inactive".
  STATUS_CHANGED: (name: string, active: boolean) =>
    `Successfully set ${name} to ${active ? 'active' : 'inactive'}`,
} as const;

/**
 * COLUMNS has praise first and guidance second, the same order as in the consequence texts below.
 * Code that picks a column by its index relies on that order, so change both lists together.
 */
export const BmTypesBehaviorsMessages = {
  TOOLTIP: 'Allows you to assign either a praise or guidance to a user.',
  BUTTON_CREATE: 'Create behavior',
  LOAD_ERROR: BmMessages.TYPES_ERROR,
  STATUS_ERROR: 'Failed to update behavior status',
  COLUMNS: [
    { title: 'Praise', empty: 'No praises exist', hint: 'Create a new praise to get started' },
    {
      title: 'Guidance',
      empty: 'No guidances exist',
      hint: 'Create a new guidance to get started',
    },
  ],
} as const;

/**
 * Besides the keys it shares with the behavior texts, this object has a title and description for
 * the case that consequences are switched off, and a warning about overdue actions.
 */
export const BmTypesConsequencesMessages = {
  TOOLTIP: 'Allows you to create a reward or discipline to be given to a student.',
  BUTTON_CREATE: 'Create consequence',
  LOAD_ERROR: BmMessages.CONSEQUENCE_TYPES_ERROR,
  STATUS_ERROR: 'Failed to update consequence status',
  EMPTY_DISABLED_TITLE: 'Consequences are disabled',
  EMPTY_DISABLED_DESC: 'You must enable consequences in settings in order to use them',
  // The quotes around the name mark where it begins and ends, since a name can have several words
  // and would otherwise blend into the sentence.
  INACTIVE_OVERDUE_ACTION: (name: string) =>
    `The overdue action of "${name}" uses a consequence that is deactivated or deleted`,
  COLUMNS: [
    {
      title: 'Consequences for a Praise',
      empty: 'No praise consequences exist',
      hint: 'Create a new praise consequense to get started',
    },
    {
      title: 'Consequences for a Guidance',
      empty: 'No guidance consequences exist',
      hint: 'Create a new guidance consequense to get started',
    },
  ],
} as const;

/** The fields that both type editors have. */
export const TypeFieldMessages = {
  CATEGORY: 'Category',
  FIELD_LABEL_ICON: 'Icon',
  FIELD_LABEL_ICON_COLOR: 'Icon color',
  /** In the order of the palette's shades. */
  COLOR_NAMES: [
    (hue: string) => hue,
    (hue: string) => `light ${hue}`,
    (hue: string) => `medium ${hue}`,
    (hue: string) => `muted ${hue}`,
    (hue: string) => `dark ${hue}`,
  ],
  INVALID_COLOR: 'Enter a color such as #DB6578',
  FIELD_LABEL_POINTS: 'Points awarded or subtracted (optional)',
  FIELDSET_NOTIFICATION_LABEL: 'Notification',
  PARENT_EMAIL_MSG: 'Send parents notification email',
  FIELD_LABEL_PARENT_EMAIL_SUBJECT: 'Email subject',
  FIELD_LABEL_PARENT_EMAIL_BODY: 'Email body',
  BODY_REQUIRED: 'A description is required',
  PARENT_SMS_MSG: 'Send parents notification SMS',
  PARENT_SMS_MSG_TOOLTIP: 'SMS needs to be enabled in your Sorla settings',
  FIELD_LABEL_PARENT_SMS: 'SMS message',
  ADMIN_EMAIL_MSG: 'Send admin notification email',
  FIELD_LABEL_ADMIN_EMAIL: 'Admin email',
  QUILL_EDITOR_INSTRUCTIONS: [
    "${firstName} = Student's first name",
    "${lastName} = Student's last name",
    '${typeName} = Name of behavior assigned to student',
    '${sorlaName} = School name',
    '${note} = Custom note from teacher to student',
    '${assigner} = The person who assigned the behavior',
    '${points} = How many points were awarded',
  ].join('\n'),
} as const;

/**
 * Builds the result texts by outcome and then by operation, so a caller can look one up with the
 * name of the operation. For the noun behavior, FAILED.delete is "Failed to delete behavior type".
 * As a const arrow function it has to stand above the two objects that call it while the module
 * loads.
 */
const outcomesOf = (noun: string) => ({
  SUCCEEDED: {
    create: `Successfully created new ${noun} type. It is active now.`,
    update: `Successfully updated ${noun} type`,
    delete: `Successfully deleted ${noun} type`,
  },
  FAILED: {
    create: `Failed to create ${noun} type`,
    update: `Failed to update ${noun} type`,
    delete: `Failed to delete ${noun} type`,
  },
});

/**
 * The spread puts SUCCEEDED and FAILED next to the labels. It comes first, so a key of the same
 * name further down would replace the generated texts.
 */
export const BmBehaviorEditMessages = {
  ...outcomesOf('behavior'),
  MODAL_TITLE_NEW: 'Create Behavior',
  MODAL_TITLE_EXISTING: 'Edit Behavior',
  FIELD_LABEL_NAME: 'Behavior name',
  FIELD_LABEL_HALL_PASS: 'Auto assign hall pass (optional)',
  DISABLED_HALL_PASS_OPTION_LABEL: 'This hall pass type is currently disabled',
  HALL_PASS_ERROR: 'Failed to fetch hall pass types',
  FIELDSET_RESTRICTION_LABEL: 'Behavior restriction',
  TOGGLE_RESTRICTION_LABEL: 'Limit who can assign this behavior manually',
  DELETE_CONFIRM_TITLE: 'Are you sure you want to delete this behavior?',
  DELETE_CONFIRM_DISCARD_TITLE: 'Are you sure you want to discard this this behavior?',
} as const;

/**
 * Has the same keys as the behavior editor for titles, name, restriction and deletion, with texts
 * for notes, due dates, overdue actions and stickers added. TYPES_ERROR reuses the text that the
 * consequence list shows when loading fails, so both places word that failure alike.
 */
export const ConsequenceTypeEditMessages = {
  ...outcomesOf('consequence'),
  MODAL_TITLE_NEW: 'Create Consequence',
  MODAL_TITLE_EXISTING: 'Edit Consequence',
  FIELD_LABEL_NAME: 'Consequence name',
  FIELD_LABEL_KIND: 'Type',
  FIELD_LABEL_DESCRIPTION: 'Description',
  NOTE_ENABLE: 'Allow a note when assigning',
  DUE_DATE_ENABLE: 'Set a due date when assigning',
  OVERDUE_ACTION: 'Take action when overdue',
  OVERDUE_ACTION_TYPE: 'Overdue action',
  ESCALATE: 'Escalate: replace it with another consequence',
  ADDITIONAL: 'Additional: add another consequence',
  OVERDUE_ACTION_CONSEQUENCE: 'Consequence to assign',
  OVERDUE_ACTION_DUE_DATE: 'Give that consequence a due date',
  OVERDUE_ACTION_DAYS: 'Days to complete',
  TYPES_ERROR: BmMessages.CONSEQUENCE_TYPES_ERROR,
  STICKER_ENABLE: 'Give or remove a sticker',
  STICKER_ADD: 'Sticker to give',
  STICKER_REMOVE: 'Sticker to remove',
  STICKER_ERROR: 'Failed to fetch stickers',
  FIELDSET_RESTRICTION_LABEL: 'Consequence restriction',
  TOGGLE_RESTRICTION_LABEL: 'Limit who can assign this consequence manually',
  DELETE_CONFIRM_TITLE: 'Are you sure you want to delete this consequence?',
  DELETE_CONFIRM_DISCARD_TITLE: 'Are you sure you want to discard this consequence?',
} as const;
