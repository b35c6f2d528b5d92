import { ChallengeColor } from '#domain/challenge/challenge-values.ts';
import { toEnumValue } from '#domain/type/enum-value.ts';

/**
 * The colors in the order in which they are offered. They are only used as backgrounds, never for
 * text.
 */
export const CHALLENGE_COLORS: Readonly<Record<ChallengeColor, string>> = {
  RED: '#cf244e',
  ORANGE: '#dc924b',
  YELLOW: '#d1ae16',
  GREEN: '#47b3a9',
  BLUE: '#335ebc',
  PURPLE: '#6248b5',
};

export const challengeClrToHex = (color: string | undefined): string =>
  CHALLENGE_COLORS[toEnumValue(ChallengeColor, color, ChallengeColor.RED)];

export const hexToChallengeClr = (hex: string): ChallengeColor =>
  Object.values(ChallengeColor).find(color => CHALLENGE_COLORS[color] === hex) ??
  ChallengeColor.RED;
