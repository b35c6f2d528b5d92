/*
 * Keeps the wording of the hall pass kiosk in one constant. The flow receives the whole object as
 * its texts, while the service and the table pick single entries. KioskVisitService shows FAILED
 * for whichever queued task throws, not only for loading.
 */
import { pluralize } from '#ui/text/format-count.ts';

export const KioskHallPassMessages = {
  SETUP_TITLE: 'Select available hall passes',
  CARD_TITLE: 'Hall pass kiosk',
  CHOICE_TITLE: 'Select a hall pass',
  CHOICE_SUBMIT: 'Create hall pass',
  FAILED: 'Error fetching hall passes',
  EMPTY_TITLE: 'No hall pass types available',
  EMPTY_SUBTITLE: 'Enable Kiosk ready passes from the hall pass types page',
  SHOW_TABLE_TOGGLE_LABEL: 'Show active passes',
  TITLE_PASS_CREATED: 'Hall pass created',
  TITLE_ACTIVE_PASS: 'You have an active pass',
  TITLE_PASS_ENDED: 'Hall pass ended',
  BUTTON_END_PASS: 'End pass',
  DENIED: 'Hall pass request denied',
  TABLE_TITLE: 'Out now',
  TABLE_EMPTY: 'Nobody is out with a pass from this kiosk.',
  // A function, because the noun depends on a count that is known only when the text is shown.
  STUDENTS: (count: number) => pluralize(count, 'student', 'students'),
  START_TIME: 'Started',
  ENDS_AUTOMATICALLY: 'Ends automatically',
} as const;
