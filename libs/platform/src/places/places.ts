export interface Place {
  readonly placeId: string;
  readonly displayName: string;
  readonly formattedAddress: string;
  /** Two letters, as in "CA". */
  readonly country: string;
}

/** Knows the schools and cities of the world. */
export abstract class Places {
  abstract search(kind: 'school' | 'city', text: string): Promise<readonly Place[]>;
}
