import type { ImageReference } from '#ui/asset/image-url.ts';

export interface CelebrationData {
  /** The headline. Like `body`, it may contain markup. */
  readonly text?: string;
  readonly body?: string;
  /** The picture of a badge. */
  readonly image?: ImageReference | undefined;
  readonly showConfetti?: boolean;
}

export interface Celebration extends CelebrationData {
  readonly kind: 'points' | 'badge';
}

export const CelebrationMessages = {
  HEADLINES: { points: 'POINTS SENT', badge: 'BADGE SENT' },
  POINT: 'PT',
  POINTS: 'PTS',
} as const;
