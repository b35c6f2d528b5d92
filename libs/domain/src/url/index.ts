export { encodePath } from './encode-path.ts';
export { ensureUrlScheme } from './ensure-url-scheme.ts';
