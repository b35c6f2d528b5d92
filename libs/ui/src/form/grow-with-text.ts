/** Gives a text area the height of its text, in browsers that don't know `field-sizing`. */
export function growWithText(textArea: HTMLTextAreaElement): void {
  if (CSS.supports('field-sizing', 'content')) return;
  textArea.style.height = 'auto';
  textArea.style.height = `${textArea.scrollHeight}px`;
}
