import type { ValueOf } from '#domain/type/value-of.ts';

/**
 * Tells users who don't look at the screen whether an action succeeded, or that a hall pass was
 * requested.
 */
export const PingSound = {
  POSITIVE_PING: '/assets/audio/positive-ping.wav',
  NEGATIVE_PING: '/assets/audio/negative-ping.wav',
  HALL_PASS_PING: '/assets/audio/hall-pass-ping.mp3',
} as const;
export type PingSound = ValueOf<typeof PingSound>;
