/** The reason of a failure that `sl-system-alert` removes when the connection returns. */
export const NO_CONNECTION = 'There is no connection. Please check your network and try again.';
