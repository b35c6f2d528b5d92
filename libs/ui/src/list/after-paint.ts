/**
 * Runs the next step of a long drawing once the page has painted the last one, so that no frame has to lay out
 * two. Returns how to cancel it.
 */
export function afterPaint(step: () => void): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const frame = requestAnimationFrame(() => {
    timer = setTimeout(step);
  });
  return () => {
    cancelAnimationFrame(frame);
    clearTimeout(timer);
  };
}
