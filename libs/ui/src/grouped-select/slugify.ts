/** Converts a text for names of tests and events: "My lists" becomes "my-lists". */
export function slugify(text: string): string {
  return text.toLowerCase().replace(/\s+/g, '-');
}
