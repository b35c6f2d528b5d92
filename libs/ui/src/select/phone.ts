/** Where lists open as sheets, with rows for thumbs. */
export const PHONE = '(width < 600px)';
