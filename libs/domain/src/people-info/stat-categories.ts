/** The statistics about people that mean more than their title says. */
export const StatCategories = {
  TOTAL: 'Total',
  SADMIN: 'Super Admin',
  REGISTERED: 'Registered',
  UNREGISTERED: 'Unregistered',
} as const;
