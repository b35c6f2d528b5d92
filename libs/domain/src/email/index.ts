/** Only the look of it: whether the address exists shows when something is sent there. */
export const isEmail = (text: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text);
