export { ensureUrlScheme } from './ensure-url-scheme.ts';
