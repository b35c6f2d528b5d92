import { signal } from '@angular/core';

/**
 * The columns that the user has hidden or asked for in tables with this name. The choices are stored on the
 * device.
 */
export function createColumnChoices(name: string | undefined) {
  const key = `report-columns-${name ?? ''}`;
  const hidden = signal<Readonly<Record<string, boolean>>>(name ? read(key) : {});
  return {
    isHidden: (column: string) => hidden()[column] === true,
    /** Whether the user has asked for the column. It then shows even if the table has to scroll. */
    isKept: (column: string) => hidden()[column] === false,
    setHidden: (column: string, isHidden: boolean): void => {
      hidden.update(choices => ({ ...choices, [column]: isHidden }));
      if (name) write(key, hidden());
    },
  };
}

/** An invalid stored value counts as no choice. */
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
