/** Spreadsheet programs run a CSV cell that starts like a formula, unless an apostrophe comes first. */
export const escapeFormula = (text: string): string => text.replace(/^(?=[=+\-@\t\r])/, "'");

/** Lets an exported file be imported again, with phone numbers such as "+1 555…" intact. */
export const unescapeFormula = (text: string): string => text.replace(/^'(?=[=+\-@])/, '');
