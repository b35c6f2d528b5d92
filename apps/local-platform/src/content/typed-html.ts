const KEPT_TAG = /^<(?:br\s*\/?|sl-mention hash="[^"]*"|\/sl-mention)>$/;

/**
 * Removes all other tags. Brackets that don't belong to a tag are escaped, so that no new tag can
 * result.
 */
export const keepMentionsAndBreaks = (html: string): string =>
  html.replace(/<\/?[a-z][^<>]*>|</gi, tag => {
    if (tag === '<') return '&lt;';
    return KEPT_TAG.test(tag) ? tag : '';
  });
