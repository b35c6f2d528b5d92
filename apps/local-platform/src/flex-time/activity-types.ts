/** The kinds of activity that every school offers. */
export const ACTIVITY_TYPES = [
  'Academic support',
  'Enrichment',
  'Club',
  'Study hall',
  'Wellness',
  'Arts and music',
].map((name, index) => ({ id: index + 1, name, type: 'FLEX_TIME_ACTIVITY' }));
