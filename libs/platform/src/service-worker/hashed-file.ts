/** The paths of the build's files that have a hash of their content in their name. */
export const HASHED_FILE = /^\/(media\/.*|[^/]+-[\w-]{8}\.(js|css))$/;
