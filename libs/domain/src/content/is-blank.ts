/** Whether a text shows nothing but blanks. It may be HTML. */
export const isBlank = (text: string): boolean =>
  !text.replace(/<\/?[a-z][^<>]*>|&nbsp;/gi, '').trim();
