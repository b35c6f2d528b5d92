export interface Place {
  readonly placeId: string;
  readonly displayName: string;
  readonly formattedAddress: string;
  /** Two letters, as in "CA". */
  readonly country: string;
}

/** "address" finds places of any kind. */
export type PlaceKind = 'school' | 'city' | 'address';

/** Knows the schools, cities and addresses of the world. */
export abstract class Places {
  abstract search(kind: PlaceKind, text: string): Promise<readonly Place[]>;
  /** Rejects for an unknown ID. */
  abstract lookUp(placeId: string): Promise<Place>;
}
