export {
  type ClientStreamControl,
  createClientStreamControl,
} from './create-client-stream-control.ts';
export type { StreamEntry } from './item-list.ts';
export { type FilterObject, toStreamFilter } from './to-stream-filter.ts';
