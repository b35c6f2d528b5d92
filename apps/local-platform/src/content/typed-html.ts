const KEPT_TAG = /^<(?:br\s*\/?|sl-mention hash="[^"]*"|\/sl-mention)>$/;

/** Drops all other tags. A bracket that is part of no tag is escaped, so that no new tag can form. */
export const keepMentionsAndBreaks = (html: string): string =>
  html.replace(/<\/?[a-z][^<>]*>|</gi, tag => {
    if (tag === '<') return '&lt;';
    return KEPT_TAG.test(tag) ? tag : '';
  });
