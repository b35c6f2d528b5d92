const MIN_LENGTH = 8;
const MAX_LENGTH = 16;
const LETTER_NUMBER_AND_SYMBOL = /^(?=.*\p{L})(?=.*\d)(?=.*[^\p{L}\d\s])/u;

/** Which rule for new passwords a text breaks, if any. */
export function findPasswordError(text: string): 'minlength' | 'maxlength' | 'pattern' | undefined {
  if (text.length < MIN_LENGTH) return 'minlength';
  if (text.length > MAX_LENGTH) return 'maxlength';
  return LETTER_NUMBER_AND_SYMBOL.test(text) ? undefined : 'pattern';
}
