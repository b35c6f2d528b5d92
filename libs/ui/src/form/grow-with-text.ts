/** Adapts the height of a text area to its text, in browsers without `field-sizing`. */
export function growWithText(textArea: HTMLTextAreaElement): void {
  if (CSS.supports('field-sizing', 'content')) return;
  textArea.style.height = 'auto';
  textArea.style.height = `${textArea.scrollHeight}px`;
}
