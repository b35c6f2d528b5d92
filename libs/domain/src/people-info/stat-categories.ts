/** The titles of the people statistics that the client treats in a special way. */
export const StatCategories = {
  TOTAL: 'Total',
  SADMIN: 'Super Admin',
  REGISTERED: 'Registered',
  UNREGISTERED: 'Unregistered',
} as const;
