const LINE_HEIGHT = 1.35;
/** On average, a character is half as wide as it is high. */
const CHARACTER_WIDTH = 0.5;

export interface TextFit {
  readonly fontSize: number;
  /** The number of characters that fit, if the whole text doesn't fit even at the smallest size. */
  readonly reducedTextLength?: number;
}

/** Calculates the largest font size, in pixels, at which a text fits into a box. */
export function calculateTextFit(
  text: string,
  width: number,
  height: number,
  maxFontSize: number,
  minFontSize = 6,
  singleLine = false,
): TextFit {
  let fontSize = maxFontSize;
  let length = text.length;
  // A line break leaves the rest of its line empty, at worst a whole line.
  let breaks = text.split('\n').length - 1;

  const isTooLong = () => {
    const charactersInLine = width / (fontSize * CHARACTER_WIDTH);
    const lines = singleLine ? 1 : height / (fontSize * LINE_HEIGHT);
    return length + breaks * charactersInLine >= lines * charactersInLine;
  };
  while (length > 0 && isTooLong()) {
    if (fontSize - 1 > minFontSize) {
      fontSize--;
    } else {
      fontSize = minFontSize;
      length--;
      if (text[length] === '\n') breaks--;
    }
  }
  return { fontSize, ...(length < text.length && { reducedTextLength: length }) };
}
