/*
 * Gives the post count one entry for each live placement of a post whose publishing time has come,
 * so a post in two feeds counts twice.
 */
import { clock } from '../clock.ts';
import { contentStore } from '../content/content-store.ts';
import { defineCounter } from '../stats/counters.ts';
import { postKind } from './post.ts';

defineCounter('postCount', school =>
  [...contentStore(school).placements.values()]
    .filter(
      ({ content, state, publishAt }) =>
        content.typeString === postKind.typeString && state === 'live' && publishAt <= clock.now(),
    )
    .map(({ content, publishAt }) => ({ time: publishAt, personHash: content.authorHash })),
);
