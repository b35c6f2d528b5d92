export type { DocumentWatch, WatchUpdate } from './document-watch.ts';
