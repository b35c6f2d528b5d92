import type { ValueOf } from '#domain/type/value-of.ts';

/** The regions of the backend. Each has its own accounts and schools. */
export const AppCountry = { CAN: 'CAN', USA: 'USA', INTL: 'INTL' } as const;
export type AppCountry = ValueOf<typeof AppCountry>;

export interface CountryAppUrlsEntry {
  readonly country: AppCountry;
  /** The host of every backend call while this region is chosen. */
  readonly apiUrl: string;
  readonly cdnUrl: string;
  readonly suggestionUrl: string;
  readonly idBucket: string;
  /** The first characters of the region's PINs. */
  readonly pinPrefix: readonly string[];
  readonly sorlaJoinCodePrefix: readonly string[];
}
