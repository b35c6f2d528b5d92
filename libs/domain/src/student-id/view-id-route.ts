/** The front of the ID card, in the overlay outlet. */
export const ViewIdRoute = { ROOT: 'view-id' } as const;
/** The back of the card. */
export const CrisisResourcesRoute = { ROOT: 'crisis-resources' } as const;

/** Router commands that open a person's ID, or the user's own without a hash. Printing needs a hash. */
export function viewIdCommands(personHash = '', print = false, side: string = ViewIdRoute.ROOT) {
  const segments = personHash ? [personHash, ...(print ? ['true'] : [])] : [];
  return ['/', { outlets: { o: [side, ...segments] } }];
}
