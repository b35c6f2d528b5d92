import { Location } from '@angular/common';
import { inject } from '@angular/core';

/** Drops a first URL such as "/(modal:…)", which would open an overlay without a page below it. */
export function clearInitialOutlets(): void {
  const location = inject(Location);
  if (!location.path().startsWith('/(')) return;
  // The query may carry a token.
  const [path] = location.path().split('?');
  console.warn('(FIXME) Removing initially active outlets from path: ', path);
  location.replaceState('/');
}
