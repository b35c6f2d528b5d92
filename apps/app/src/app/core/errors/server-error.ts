/** A failed call that a feature has dealt with: it is reported, and told to the user where need be. */
export class ServerError extends Error {
  override readonly name = 'SERVER_ERROR';
}
