/** Starts the application anew; a phone shell from its root, whose page it would not find again. */
export function reloadApp(resetToRoot: boolean): void {
  if (resetToRoot) history.replaceState({}, '', '/');
  // The phone shells need a moment to take the new address over.
  setTimeout(() => location.reload(), resetToRoot ? 50 : 0);
}
