/** Whether every word of the search starts a word of the name, in any order: "abbott, eli" finds "eli abbott". */
export function matchesName(name: string, search: string): boolean {
  return search.split(/[\s,]+/).every(word => ` ${name}`.includes(` ${word}`));
}
