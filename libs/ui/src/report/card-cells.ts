import type { ReportCell } from './report-cell.ts';

const has = ({ classes }: ReportCell, name: string) => classes.split(' ').includes(name);
const isInLine = (cell: ReportCell) => has(cell, 'is-summary') && !has(cell, 'is-tag');

/** Returns the cells of a row that is a card: few while it is folded, all when it is open. */
export function toCardCells(cells: readonly ReportCell[], isOpen: boolean): ReportCell[] {
  if (cells.some(({ isPortrait }) => isPortrait)) return toPersonCells(cells, isOpen);
  const isHead = (cell: ReportCell) => has(cell, 'is-title') || has(cell, 'is-tag');
  return isOpen
    ? cells.map(cell => (isHead(cell) ? cell : toDetail(cell)))
    : cells.filter(cell => isHead(cell) || has(cell, 'is-summary'));
}

const toDetail = (cell: ReportCell) => ({ ...cell, classes: `${cell.classes} is-detail` });

/** A person's card starts with the whole name, the badge of the role and the status. */
function toPersonCells(cells: readonly ReportCell[], isOpen: boolean): ReportCell[] {
  const titles = cells.filter(cell => has(cell, 'is-title'));
  const text = titles.map(title => title.text).join(' ');
  const badge = cells.find(cell => !cell.isPortrait && cell.picture)?.picture;
  const rest = cells.filter(cell => !titles.includes(cell) && !isInLine(cell));
  const isStatus = (cell: ReportCell) => has(cell, 'is-summary');
  return [
    { ...titles[0]!, text, badge },
    ...rest.filter(isStatus),
    ...(isOpen ? rest.filter(cell => !isStatus(cell)).map(toDetail) : []),
  ];
}

/** Returns the line below the name on a person's card, such as "Restroom · May 8, 2:48 pm". */
export function toCardLine(cells: readonly ReportCell[]): string {
  const thisYear = `, ${new Date().getFullYear()}`;
  const parts = cells.filter(cell => isInLine(cell) && !has(cell, 'is-empty'));
  // What has an icon or a badge says most about the row.
  const isMarked = ({ icon, picture }: ReportCell) => !!(icon ?? picture);
  const ordered = [...parts.filter(isMarked), ...parts.filter(part => !isMarked(part))];
  let line = '';
  for (const cell of ordered) {
    const isTime = has(cell, 'is-time');
    const text = has(cell, 'is-date') ? cell.text.replace(thisYear, '') : cell.text;
    // Without its label, a number or a grade says nothing.
    const isClear = /\p{L}{3}/u.test(text);
    // A line never breaks before the dot or within a time.
    line += line && (isTime ? ', ' : '\u00a0· ');
    if (isTime) line += text.replace(' ', '\u00a0');
    else line += isClear ? text : `${cell.header} ${text}`;
  }
  return line;
}
