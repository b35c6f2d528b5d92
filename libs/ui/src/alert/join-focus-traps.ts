/**
 * Lets the Tab key reach the buttons in `region` while a dialog traps the focus. At either end of
 * the dialog, the focus goes through the region before it returns to the dialog. Returns a function
 * that ends this and restores the focus.
 */
export function joinFocusTraps(region: HTMLElement): () => void {
  const page = region.ownerDocument;
  const buttons = () => [...region.querySelectorAll('button')];
  let detour: { anchor: HTMLElement; origin: HTMLElement; isBackward: boolean } | undefined;

  const enter = (event: FocusEvent) => {
    const { target: anchor, relatedTarget: origin } = event;
    if (!(anchor instanceof HTMLElement && anchor.matches('.cdk-focus-trap-anchor'))) return;
    if (!(origin instanceof HTMLElement) || region.contains(origin) || !buttons().length) return;
    event.stopPropagation();
    const isBackward = !!anchor.nextElementSibling?.contains(origin);
    detour = { anchor, origin, isBackward };
    buttons()
      .at(isBackward ? -1 : 0)
      ?.focus();
  };
  const leave = (event: KeyboardEvent) => {
    const isAtEnd = event.target === buttons().at(event.shiftKey ? 0 : -1);
    if (event.key !== 'Tab' || !isAtEnd || !detour?.anchor.isConnected) return;
    event.preventDefault();
    (event.shiftKey === detour.isBackward ? detour.anchor : detour.origin).focus();
  };

  page.addEventListener('focus', enter, true);
  region.addEventListener('keydown', leave);
  return () => {
    page.removeEventListener('focus', enter, true);
    region.removeEventListener('keydown', leave);
    if (region.contains(page.activeElement)) detour?.origin.focus();
  };
}
