/*
 * Holds the texts of the cart in which points are redeemed, as one constant object that the modal
 * component passes on to its template. Entries that depend on a reward, an amount or a person are
 * functions.
 */
import { formatCount } from '#ui/text/format-count.ts';

export const RedeemMessages = {
  MODAL_TITLE: 'Redeem Points',
  STUDENT_NAME: 'Name',
  STUDENT_ID: 'ID Number',
  STUDENT_GRADE: 'Grade',
  REWARD_SELECT_PLACEHOLDER: 'Add to cart',
  TOTAL_POINTS: 'Total:',
  AVAILABLE_POINTS: 'Available Points',
  INSUFFICIENT_POINTS_ERROR: "You don't have enough points!",
  COLUMN_NAME: 'Name',
  COLUMN_PRICE: 'Price (points)',
  COLUMN_QUANTITY: 'Quantity',
  COLUMN_TOTAL: 'Total',
  EMPTY_STATE_TITLE: 'No items added',
  EMPTY_STATE_SUBTITLE: 'Use the select dropdown to begin adding rewards',
  BUTTON_SELECT_PERSON: 'Select student',
  BUTTON_CHECKOUT: 'Checkout',
  BUTTON_REDEEM: 'Redeem',
  BUTTON_LABEL_CANCEL: 'Cancel',
  // A row for 'Pencil' gets "Remove Pencil", so the texts of different rewards can be told apart.
  REMOVE: (reward: string) => `Remove ${reward}`,
  POINTS: 'points',
  NO_REWARDS: 'There are no rewards yet',
  REWARDS_ERROR: 'Failed to fetch point reward types',
  BALANCE_ERROR: 'Failed to get Redeemable points',
  REDEEM_ERROR: 'Failed to redeem points',
  REFUSED:
    'Nothing was redeemed. The balance or a reward has changed, or rewards are turned off. Check the cart and try again.',
  // Takes the plain number and formats it here, so callers must not format the points first.
  SUCCESS: (points: number, name: string) =>
    `Success! You've redeemed ${formatCount(points)} points for ${name}`,
} as const;
