/**
 * Holds the texts for the dashboard actions, their menu and the notice about disabled passes.
 */
export const ToolsActionLabel = {
  HALL_PASS_BTN: 'Hall pass',
  CHECK_IN_BTN: 'Check in',
  SELF_CHECK_IN_BTN: 'Self check in',
  ACTIVITY_BTN: 'Activity',
  PRAISE_BTN: 'Praise',
  GUIDANCE_BTN: 'Guidance',
  CONSEQUENCE_BTN: 'Consequence',
  REDEEM_POINTS_BTN: 'Redeem points',
  MANAGE_POINTS_BTN: 'Manage points',
  KIOSK_MODE_BTN: 'Kiosk mode',
} as const;

export const ToolsActionMessages = {
  MORE_ACTIONS_BTN: 'More actions',
  // For "Praise" it gives: Show "Praise" on the dashboard. The wording is the same for both
  // states, since the star's pressed attribute tells them apart.
  FAVORITE: (action: string) => `Show "${action}" on the dashboard`,
  PASSES_DISABLED: 'Hall passes are currently disabled',
  PASSES_DISABLED_MESSAGE:
    'To assign a new pass, hall passes need to be enabled first in the Hall Pass settings',
} as const;
