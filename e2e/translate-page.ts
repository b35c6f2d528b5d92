/** Imitates a browser that translates the page: it replaces each text by a `<font>`. Use it as an init script. */
export function translatePage(): void {
  const translate = (text: Text) => {
    if (!/\p{L}/u.test(text.data) || text.parentElement?.closest('font, script, style')) return;
    const font = document.createElement('font' as string);
    font.textContent = text.data;
    text.replaceWith(font);
  };
  new MutationObserver(records => {
    for (const { target, addedNodes } of records) {
      for (const root of [target, ...addedNodes]) {
        if (root instanceof Text) translate(root);
        const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
        const texts: Text[] = [];
        while (walker.nextNode()) texts.push(walker.currentNode as Text);
        texts.forEach(translate);
      }
    }
  }).observe(document, { childList: true, subtree: true, characterData: true });
}
