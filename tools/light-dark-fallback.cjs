// A PostCSS plugin. Chrome before 123 and Safari before 17.5 drop every color with `light-dark()`, so each rule that
// uses it is followed by a translation for them. One of `--light` and `--dark` (tokens.css) is empty, the other is
// invalid and so gives way to its color. Relative colors are left out: those browsers make some of them transparent.
const COLORS = /light-dark\(([^(),]+),([^(),]+)\)/g;

/** @param {string} value */
const translate = value => value.replace(COLORS, 'var(--light,$1) var(--dark,$2)');

/** @type {import('postcss').PluginCreator<void>} */
module.exports = () => ({
  postcssPlugin: 'light-dark-fallback',
  Once(root, { AtRule }) {
    root.walkRules(rule => {
      const isTokens = rule.selector === ':root';
      /** @type {string[]} */
      const translated = [];
      const declarations = rule.nodes.flatMap(node => {
        if (node.type !== 'decl') return [];
        const value = translate(node.value);
        // Variables are computed where they are declared. For a part of the page with its own color scheme, those that
        // refer to a translated one are therefore repeated too. Such parts contain nothing of Angular Material.
        const isAffected =
          value !== node.value ||
          (isTokens &&
            !node.prop.startsWith('--mat-') &&
            translated.some(name => node.value.includes(`var(${name})`)));
        if (!isAffected) return [];
        translated.push(node.prop);
        return [node.clone({ value })];
      });
      if (declarations.length === 0) return;
      const fallback = new AtRule({
        name: 'supports',
        params: 'not (color: light-dark(red, red))',
      });
      const selector = isTokens ? ':root, .scheme-light, .scheme-dark' : rule.selector;
      fallback.append(rule.clone({ selector, nodes: [] }).append(declarations));
      rule.after(fallback);
    });
  },
});
module.exports.postcss = true;
