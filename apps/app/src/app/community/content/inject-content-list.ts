import { createPagedDataSource } from '#ui/list';
import { onFeedsUpdate } from './on-feeds-update.ts';

/** A paged list that starts over when content is added or changed. A deletion restarts every list anyway. */
export const injectContentList: typeof createPagedDataSource = options => {
  const source = createPagedDataSource(options);
  onFeedsUpdate(() => void source.restart());
  return source;
};
