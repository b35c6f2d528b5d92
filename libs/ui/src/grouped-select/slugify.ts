/** A text as it stands in test and event names: "My lists" is "my-lists". */
export function slugify(text: string): string {
  return text.toLowerCase().replace(/\s+/g, '-');
}
