/** Where a menu opens: at the pointer, or beneath a button that was pressed by keyboard. */
export function menuPosition({ clientX, clientY, currentTarget }: MouseEvent): {
  x: number;
  y: number;
} {
  if (clientX || clientY) return { x: clientX, y: clientY };
  const { left, bottom } = (currentTarget as Element).getBoundingClientRect();
  return { x: left, y: bottom };
}
