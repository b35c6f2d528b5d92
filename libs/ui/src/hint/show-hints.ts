const DELAY = 400;

/**
 * Shows the text of `data-hint` while the user points at the element, holds it, or has reached it
 * with the keyboard. An empty `data-hint` shows the element's accessible name. One listener serves
 * the whole page, so tables may contain thousands of hints. The hint appears below the element, or
 * above it if there is no room. With `--sl-hint-side: left` or `right` it appears beside the element
 * if there is room, and covers nothing above or below.
 */
export function showHints(): void {
  const bubble = document.createElement('div');
  bubble.className = 'sl-hint';
  bubble.role = 'tooltip';
  bubble.popover = 'manual'; // above dialogs
  let anchor: HTMLElement | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function show(element: HTMLElement): void {
    if (!element.isConnected) return;
    const texts = [element.dataset['hint'], element.ariaLabel, element.textContent];
    bubble.textContent = texts.find(Boolean) ?? '';
    // A hint that repeats the element's text lets presses through to what it covers.
    const isRepeated = element.textContent.includes(bubble.textContent);
    bubble.style.pointerEvents = isRepeated ? 'none' : '';
    document.body.append(bubble);
    if ('showPopover' in bubble) bubble.showPopover();
    const { left, right, width, top, bottom } = element.getBoundingClientRect();
    const { clientWidth, clientHeight } = document.documentElement;
    const { offsetWidth, offsetHeight } = bubble;
    const side = getComputedStyle(element).getPropertyValue('--sl-hint-side');
    const beside = { left: left - offsetWidth, right }[side] ?? -1;
    const isBeside = beside >= 0 && beside + offsetWidth <= clientWidth;
    const isBelow = bottom + offsetHeight < clientHeight;
    const x = isBeside ? beside : left + (width - offsetWidth) / 2;
    const y = isBelow ? bottom : top - offsetHeight;
    bubble.style.left = `${Math.max(0, Math.min(x, clientWidth - offsetWidth))}px`;
    bubble.style.top = `${isBeside ? (top + bottom - offsetHeight) / 2 : y}px`;
  }

  function hide(): void {
    clearTimeout(timer);
    bubble.remove();
  }

  function follow({ target }: Event): void {
    if (!(target instanceof Element) || target === bubble) return;
    const next = target.closest<HTMLElement>('[data-hint]') ?? undefined;
    if (next === anchor) return;
    anchor = next;
    const wasShown = bubble.isConnected;
    hide();
    if (next) timer = setTimeout(show, wasShown ? 0 : DELAY, next);
  }

  document.addEventListener('pointerover', follow);
  document.addEventListener('focusin', event => {
    if ((event.target as Element).matches(':focus-visible')) follow(event);
  });
  document.addEventListener('focusout', () => {
    anchor = undefined;
    hide();
  });
  document.addEventListener('click', () => {
    hide();
    // A press on an icon shows its hint, because the icon does nothing else.
    if (anchor?.role === 'img') show(anchor);
  });
  for (const type of ['keydown', 'pointercancel', 'scroll'])
    document.addEventListener(type, hide, { capture: true, passive: true });
}
