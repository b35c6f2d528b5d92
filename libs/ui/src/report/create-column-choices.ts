import { signal } from '@angular/core';

/** The columns that the user hides or keeps in the tables of this name, stored on the device. */
export function createColumnChoices(name: string | undefined) {
  const key = `report-columns-${name ?? ''}`;
  const hidden = signal<Readonly<Record<string, boolean>>>(name ? read(key) : {});
  return {
    isHidden: (column: string) => hidden()[column] === true,
    /** The user has asked for the column, so it stays where others make room. */
    isKept: (column: string) => hidden()[column] === false,
    setHidden: (column: string, isHidden: boolean): void => {
      hidden.update(choices => ({ ...choices, [column]: isHidden }));
      if (name) write(key, hidden());
    },
  };
}

/** What can't be read counts as no choice. */
function read(key: string): Record<string, boolean> {
  try {
    return { ...(JSON.parse(localStorage.getItem(key) ?? '{}') as Record<string, boolean>) };
  } catch {
    return {};
  }
}

function write(key: string, choices: object): void {
  try {
    localStorage.setItem(key, JSON.stringify(choices));
  } catch (error) {
    console.warn('Failed to save column visibility state: ', error);
  }
}
