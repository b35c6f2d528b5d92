import type { ReportCell } from './report-cell.ts';

const has = ({ classes }: ReportCell, name: string) => classes.split(' ').includes(name);
const isInLine = (cell: ReportCell) => has(cell, 'is-summary') && !has(cell, 'is-tag');

/**
 * Whether a line of text below the title can describe the row. It can't contain controls.
 */
export const hasCardLine = (cells: readonly ReportCell[]): boolean =>
  cells.some(cell => has(cell, 'is-title')) &&
  cells.every(cell => !cell.template || !(has(cell, 'is-title') || isInLine(cell)));

/** Returns the cells of a row that is a card: few while it is folded, all when it is open. */
export function toCardCells(cells: readonly ReportCell[], isOpen: boolean): ReportCell[] {
  if (hasCardLine(cells)) return toCellsAroundLine(cells, isOpen);
  const isHead = (cell: ReportCell) => has(cell, 'is-title') || has(cell, 'is-tag');
  return isOpen
    ? cells.map(cell => (isHead(cell) ? cell : toDetail(cell)))
    : cells.filter(cell => isHead(cell) || has(cell, 'is-summary'));
}

const toDetail = (cell: ReportCell) => ({ ...cell, classes: `${cell.classes} is-detail` });
const isOfPerson = (cells: readonly ReportCell[]) => cells.some(({ isPortrait }) => isPortrait);

/** The card starts with the whole name, the badge of the person's role and the status. */
function toCellsAroundLine(cells: readonly ReportCell[], isOpen: boolean): ReportCell[] {
  const titles = cells.filter(cell => has(cell, 'is-title'));
  const text = titles.map(title => title.text).join(' ');
  const badge = cells.find(cell => !cell.isPortrait && cell.picture)?.picture;
  const rest = cells.filter(cell => !titles.includes(cell) && !isInLine(cell));
  const isPerson = isOfPerson(cells);
  const isStatus = (cell: ReportCell) =>
    has(cell, 'is-tag') && (!isPerson || has(cell, 'is-summary'));
  return [
    { ...titles[0]!, text, badge },
    ...rest.filter(isStatus),
    ...(isOpen ? rest.filter(cell => !isStatus(cell)).map(toDetail) : []),
  ];
}

/** Returns the line below the title of a card, such as "Restroom · May 8, 2:48 pm". */
export function toCardLine(cells: readonly ReportCell[]): string {
  const thisYear = `, ${new Date().getFullYear()}`;
  // A time may follow the year.
  const shorten = (moment: string) => moment.replace(`${thisYear} `, ', ').replace(thisYear, '');
  const parts = cells.filter(cell => isInLine(cell) && !has(cell, 'is-empty'));
  // What has an icon or a badge says most about the row.
  const isMarked = ({ icon, picture }: ReportCell) => !!(icon ?? picture);
  const ordered = [...parts.filter(isMarked), ...parts.filter(part => !isMarked(part))];
  const isPerson = isOfPerson(cells);
  let line = '';
  for (const cell of ordered) {
    const isTime = has(cell, 'is-time');
    const isMoment = isTime || has(cell, 'is-date');
    // Below a person, words say what they mean. A number or a grade needs its label.
    const isClear = isMoment || isMarked(cell) || (isPerson && /\p{L}{3}/u.test(cell.text));
    // A line never breaks before the dot, or within a day or a time.
    const text = isMoment ? shorten(cell.text).replace(' ', '\u00a0') : cell.text;
    line += line && (isTime ? ', ' : '\u00a0· ');
    line += isClear ? text : `${cell.header} ${text}`;
  }
  return line;
}
