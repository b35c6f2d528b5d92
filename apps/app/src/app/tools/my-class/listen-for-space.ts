import { DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { MediaService } from '#ui/media/media-service.ts';

const FIELDS =
  'input, textarea, select, [contenteditable], [role=combobox], [role=listbox], [role=menu], [role=dialog], .block-assignment-input';
/** These were chosen with Enter or a press, so the space bar has no other use on them. */
const CHOSEN = '[data-test="tools-myclass-click-student-card"], sl-sa-tile [aria-pressed=true]';

/**
 * Calls `assign` when the teacher presses the space bar on the page. In a field, or on a control
 * that was reached with the keyboard, the space bar works as usual.
 */
export function listenForSpace(assign: () => void): void {
  const document = inject(DOCUMENT);
  const { isMobileView } = inject(MediaService);
  let isFocusedByPointer = false;
  let isTaken = false;

  const mayAssign = (target: Element) => {
    const isOnPage = target === document.body || !!document.querySelector('main')?.contains(target);
    // The focus may be on the page below an open dialog.
    const isCovered = !!document.querySelector('sl-layer');
    if (!isOnPage || isCovered || target.closest(FIELDS)) return false;
    const control = target.closest('button, a, [role], [tabindex="0"]');
    return isFocusedByPointer || !control || control.matches(`main, ${CHOSEN}`);
  };

  const events = (name: string) =>
    fromEvent<KeyboardEvent>(document, name, { capture: true }).pipe(takeUntilDestroyed());

  events('pointerdown').subscribe(() => (isFocusedByPointer = true));
  events('keydown').subscribe(event => {
    if (event.code === 'Tab' || event.code.startsWith('Arrow')) isFocusedByPointer = false;
    if (event.code !== 'Space' || event.ctrlKey || event.altKey || event.metaKey) return;
    isTaken = !isMobileView() && mayAssign(event.target as Element);
    if (!isTaken) return;
    event.preventDefault();
    if (!event.repeat) assign();
  });
  // Some browsers press the focused button only when the key is released.
  events('keyup').subscribe(event => {
    if (event.code === 'Space' && isTaken) event.preventDefault();
  });
}
