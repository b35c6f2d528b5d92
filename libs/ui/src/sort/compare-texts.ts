/** Created when it is needed, because that takes long on an old phone. */
let collator: Intl.Collator | undefined;

const isDigit = (code: number) => code >= 48 && code <= 57;
const isCapital = (code: number) => code >= 65 && code <= 90;
const isSmall = (code: number) => code >= 97 && code <= 122;

/**
 * Compares texts like a numeric collator, for which 9 comes before 10. Usually the first different
 * character decides, which makes sorting thousands of people several times faster.
 */
export function compareTexts(a: string, b: string): number {
  let at = 0;
  while (at < a.length && a.charCodeAt(at) === b.charCodeAt(at)) at++;
  const first = a.charCodeAt(at);
  const second = b.charCodeAt(at);
  const isDecided =
    (isSmall(first) && isSmall(second)) ||
    (isCapital(first) && isCapital(second)) ||
    // True for two numbers that have equally many digits left.
    (isDigit(first) && isDigit(second) && endOfNumber(a, at) === endOfNumber(b, at));
  if (isDecided) return first - second;
  collator ??= new Intl.Collator('en', { numeric: true });
  return collator.compare(a, b);
}

function endOfNumber(text: string, start: number): number {
  let end = start;
  while (isDigit(text.charCodeAt(end))) end++;
  return end;
}
