import type { PointsHistoryType } from '#domain/points/points-history-type.ts';

type Recipient =
  | { readonly personHash: string; readonly teamId?: undefined }
  | { readonly teamId: number; readonly personHash?: undefined };

export type Award = Recipient & {
  readonly type: PointsHistoryType;
  /** A whole number. Negative if points were removed. */
  readonly points: number;
  /** Plain text, such as the name of the behavior or event. */
  readonly reason: string;
  readonly category?: string;
  /** The hash of the person who gave the points. Undefined for the system. */
  readonly issuedBy?: string | undefined;
  /** Identifies the cause, as in "behavior:17", so that `revoke` can find the entry. */
  readonly source?: string;
  readonly imported?: boolean;
  /** Defaults to now. */
  readonly date?: Date;
};

export type PointsEntry = Award & { readonly id: number; readonly date: Date };

export const sumPoints = (records: readonly { readonly points: number }[] = []): number =>
  records.reduce((sum, { points }) => sum + points, 0);

export const newestFirst = (a: { date: Date; id: number }, b: { date: Date; id: number }): number =>
  b.date.getTime() - a.date.getTime() || b.id - a.id;
