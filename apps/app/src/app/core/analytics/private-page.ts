/**
 * The addresses of these pages contain PINs and links for a new password, and any script on the page
 * can read them.
 */
export const isPrivatePage = (url: string): boolean => url.startsWith('/landing');
