// A PostCSS plugin. Paper is narrow, so without it every printout would get the phone layout.
module.exports = () => ({
  postcssPlugin: 'screen-only-widths',
  AtRule: {
    /** @param {{ params: string }} rule */
    media(rule) {
      rule.params = rule.params.replace(/^(?=\((width <|max-width:))/, 'screen and ');
    },
  },
});
module.exports.postcss = true;
