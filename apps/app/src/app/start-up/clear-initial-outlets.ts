import { Location } from '@angular/common';
import { inject } from '@angular/core';

/** An address such as "/(modal:…)" opens a layer without a page below it. */
export function clearInitialOutlets(): void {
  const location = inject(Location);
  if (!location.path().startsWith('/(')) return;
  // The query may carry a token.
  const [path] = location.path().split('?');
  console.warn('(FIXME) Removing initially active outlets from path: ', path);
  location.replaceState('/');
}
