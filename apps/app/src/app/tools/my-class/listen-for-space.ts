import { DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { MediaService } from '#ui/media/media-service.ts';

const FIELDS =
  'input, textarea, select, [contenteditable], [role=combobox], [role=listbox], [role=menu], [role=dialog], .block-assignment-input';
/** They have been chosen with Enter or a press, so the space bar is free on them. */
const CHOSEN = '[data-test="tools-myclass-click-student-card"], sl-sa-tile [aria-pressed=true]';

/**
 * Calls `assign` when the teacher presses the space bar on the page. It never does so in a field, nor on
 * another control that was reached by keyboard, which the space bar presses as usual.
 */
export function listenForSpace(assign: () => void): void {
  const document = inject(DOCUMENT);
  const { isMobileView } = inject(MediaService);
  let isFocusedByPointer = false;
  let isTaken = false;

  const mayAssign = (target: Element) => {
    const isOnPage = target === document.body || !!document.querySelector('main')?.contains(target);
    // A dialog may have lost the focus to the page beneath it.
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
  // Some browsers press the focused button only now.
  events('keyup').subscribe(event => {
    if (event.code === 'Space' && isTaken) event.preventDefault();
  });
}
