import { RendererFactory2, inject } from '@angular/core';

/**
 * Browsers that translate a page replace each text by a `<font>` element. Angular would go on changing the text that is
 * no longer in the page, so this puts it back first, and the browser translates it anew.
 */
export function supportPageTranslation(): void {
  const factory = inject(RendererFactory2);
  /** Connects each replaced text with its `<font>`, in both directions. */
  const twins = new WeakMap<Node, ChildNode>();
  let isTranslated = false;

  // Starts before the first text appears. Only later does a class of `<html>` say that the page is being translated.
  new MutationObserver(records => {
    for (const record of records) {
      const text = record.removedNodes[0];
      if (!(text instanceof Text)) continue;
      // The text may have been removed in a second step.
      const font = record.addedNodes[0] ?? record.previousSibling;
      if (font?.nodeName !== 'FONT' || twins.has(font)) continue;
      twins.set(text, font as ChildNode).set(font, text);
      if (!isTranslated) putBackBeforeChanges(factory, twins);
      isTranslated = true;
    }
  }).observe(document.documentElement, { childList: true, subtree: true });
}

/** Wraps the methods that all renderers inherit. */
function putBackBeforeChanges(factory: RendererFactory2, twins: WeakMap<Node, ChildNode>): void {
  const renderers = Object.getPrototypeOf(factory.createRenderer(null, null)) as Record<
    string,
    (...args: unknown[]) => void
  >;
  /** The position of the argument that must be in the page. */
  const positions = { setValue: 0, removeChild: 1, insertBefore: 2 };
  for (const [name, position] of Object.entries(positions)) {
    const method = renderers[name]!;
    renderers[name] = function (...args) {
      const text = args[position];
      if (text instanceof Text && !text.parentNode) twins.get(text)?.replaceWith(text);
      method.apply(this, args);
    };
  }
}
