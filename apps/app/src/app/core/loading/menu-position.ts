/** The position of a menu: at the pointer, or below the button if the keyboard opened it. */
export function menuPosition(event: MouseEvent): { readonly x: number; readonly y: number } {
  const { type, detail, clientX, clientY, currentTarget } = event;
  // A click from the keyboard has no position.
  if (type !== 'click' || detail) return { x: clientX, y: clientY };
  const { left, bottom } = (currentTarget as Element).getBoundingClientRect();
  return { x: left, y: bottom };
}
