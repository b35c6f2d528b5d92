/**
 * Reloads the application. A phone shell has to start from its root, since it can't load the page
 * by its URL.
 */
export function reloadApp(resetToRoot: boolean): void {
  if (resetToRoot) history.replaceState({}, '', '/');
  // The phone shells need a moment to apply the new URL.
  setTimeout(() => location.reload(), resetToRoot ? 50 : 0);
}
