// A PostCSS plugin for the conditions under which layouts change.
module.exports = () => ({
  postcssPlugin: 'size-conditions',
  AtRule: {
    /** @param {{ params: string }} rule */
    media(rule) {
      // Paper is narrow, so without it every printout would get the phone layout.
      rule.params = inRem(rule.params).replace(/^(?=\((width <|max-width:))/, 'screen and ');
    },
    /** @param {{ params: string }} rule */
    container(rule) {
      rule.params = inRem(rule.params);
    },
  },
});
module.exports.postcss = true;

/**
 * Everything on the page grows with the browser's font size, so the room that it needs does too.
 *
 * @param {string} condition
 */
const inRem = condition =>
  condition.replace(/([\d.]+)px/g, (_, pixels) => `${Number(pixels) / 16}rem`);
