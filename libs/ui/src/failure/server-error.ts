/** Wraps a failed call that has already been reported, so the global error handler skips it. */
export class ServerError extends Error {
  override readonly name = 'SERVER_ERROR';
}
