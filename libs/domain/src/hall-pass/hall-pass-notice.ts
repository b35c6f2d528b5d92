interface NamedPerson {
  readonly hash: string;
  readonly name: string;
}

/** A pass as notifications and real-time events carry it, under the key `hallPass`. */
export interface HallPassNotice {
  readonly id: number;
  readonly passName: string;
  /** For a request, the moment when it lapses. Otherwise the moment when the pass's time is up. */
  readonly endDateIsoString: string;
  readonly issuedTo: NamedPerson;
  /** For a request, the person who is asked. */
  readonly issuedBy: NamedPerson;
  readonly requestedBy?: NamedPerson | undefined;
  readonly note?: string;
  readonly noteToRequester?: string;
  readonly secondsToExpire?: number;
  /** Set when a request ended because nobody answered it. */
  readonly isTimedOut?: boolean;
}

export const hallPassUtils = {
  /** Whole seconds from now, and 0 for a date that is past, missing or unreadable. */
  secondsUntil(date: Date | string | undefined, now = new Date()): number {
    const seconds = Math.trunc((new Date(date ?? now).getTime() - now.getTime()) / 1000);
    return seconds > 0 ? seconds : 0;
  },

  isOwnHallPass: (personHash: string, { issuedTo, requestedBy }: HallPassNotice): boolean =>
    personHash === issuedTo.hash || personHash === requestedBy?.hash,

  isRequestedOnBehalf: ({ issuedTo, issuedBy, requestedBy }: HallPassNotice): boolean =>
    !!requestedBy && requestedBy.hash !== issuedTo.hash && requestedBy.hash !== issuedBy.hash,
};
