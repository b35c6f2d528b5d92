/** The icon and colors of each figure on the dashboards. */
export const ToolsMetricData = {
  'active-users': {
    color: 'var(--sl-color-id-manager)',
    icon: 'sl-people-menu-o',
    label: 'Active Users',
  },
  'check-in': {
    color: 'var(--sl-color-check-in)',
    icon: 'sl-checkin-menu-o',
    label: 'Check ins',
  },
  'hall-pass': {
    color: 'var(--sl-color-hall-pass)',
    icon: 'sl-hallpass-menu-o',
    label: 'Hall Passes',
  },
  points: { color: 'var(--sl-color-community)', icon: 'sl-points-menu-o', label: 'Points' },
  behavior: { color: 'var(--sl-color-behavior)', icon: 'sl-behavior-menu-o', label: 'Behaviors' },
  'redeem-points': {
    color: 'var(--sl-color-community)',
    icon: 'sl-points-menu-o',
    label: 'Redeemable points',
  },
  'overdue-consequence': {
    color: 'var(--sl-color-behavior-consequence)',
    icon: 'sl-behavior-menu-o',
    label: 'Overdue consequences',
  },
  'active-consequence': {
    color: 'var(--sl-color-behavior)',
    icon: 'sl-behavior-menu-o',
    label: 'Active consequences',
  },
  'unregistered-periods': {
    color: 'var(--sl-color-flextime)',
    icon: 'sl-flextime-menu-o',
    label: 'Unregistered periods',
  },
} as const;
/**
 * Derived from the keys above, so a figure can't be named without having a color, an icon and a
 * label. Adding an entry makes its key valid at once, and renaming one makes the places that still
 * use the old key fail to compile. The usage metrics card uses five of these keys; its `hall-pass`
 * entry, for example, gets the label "Hall Passes" from here.
 */
export type ToolsMetric = keyof typeof ToolsMetricData;
