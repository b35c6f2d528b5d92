const TEXT_FIELDS = `textarea, [contenteditable]:not([contenteditable="false"]),
  input:not([type="checkbox"], [type="radio"], [type="file"], [type="button"], [type="submit"])`;

/** The pressed controls, by the fields that take the focus from them. */
const OPENERS = new WeakMap<Element, HTMLElement>();

/** What was typed after a press that has opened no field, by the purpose of the press. */
const KEPT = new Map<string, string>();

/**
 * Takes what users type after a press until the field that it opens has the focus, and passes it on. Call
 * this within the press, because phones open their keyboard only then. If `opening` fails or resolves to
 * false, as a navigation does, the focus returns to the pressed control, and the next press for the same
 * `purpose` goes on with the text, unless Escape was pressed. So a purpose names the person or the post to
 * whom the text goes.
 */
export function catchTyping<T>(purpose: string, opening: Promise<T>): Promise<T> {
  const opener = focusedControl();
  const catcher = document.createElement('textarea');
  const ending = new AbortController();
  const end = () => {
    if (ending.signal.aborted) return;
    ending.abort();
    KEPT.set(purpose, catcher.value);
    if (catcher === document.activeElement) {
      // The press may have opened a layer without a field.
      const layer = [...document.querySelectorAll<HTMLElement>('sl-layer')].at(-1);
      // A page that scrolls would carry away what the user is pressing.
      (layer?.contains(opener) === false ? layer : opener).focus({ preventScroll: true });
    }
    catcher.remove();
  };
  const follow = ({ target }: FocusEvent) => {
    if (target === catcher) return;
    // The user has pressed another control.
    if (OPENERS.has(target as Element)) end();
    // A layer that opens takes the focus before it has its field.
    else if (!(target as Element).matches(TEXT_FIELDS)) catcher.focus({ preventScroll: true });
    // The field puts the caret into its place after it has received the focus.
    else
      queueMicrotask(() => {
        if (ending.signal.aborted) return;
        end();
        KEPT.delete(purpose);
        insert(catcher.value);
      });
  };
  const leave = ({ key }: KeyboardEvent) => {
    if (key === 'Escape' || key === 'Tab') end();
    if (key === 'Escape') KEPT.delete(purpose);
  };

  catcher.value = KEPT.get(purpose) ?? '';
  catcher.className = 'visually-hidden';
  // Smaller text makes iPhones zoom in.
  Object.assign(catcher.style, { position: 'fixed', fontSize: '1rem' });
  // Safari doesn't focus a pressed button.
  if (opener !== document.body) catcher.ariaLabel = opener.ariaLabel ?? opener.textContent.trim();
  OPENERS.set(catcher, opener);
  document.body.append(catcher);
  catcher.focus({ preventScroll: true });
  const options = { capture: true, signal: ending.signal };
  document.addEventListener('focusin', follow, options);
  // From here on, the focus goes where the user wants it. A finger that scrolls doesn't move it.
  document.addEventListener('mousedown', end, options);
  document.addEventListener('keydown', leave, options);
  opening.then(isOpen => {
    if (isOpen === false) end();
  }, end);
  return opening;
}

/** Call this at a sign-out, because the next person may use the same page. */
export function forgetTyping(): void {
  KEPT.clear();
}

/** Inserts the text at the caret as if it was typed. */
function insert(text: string): void {
  for (const [index, line] of text.split('\n').entries()) {
    // Rich text editors would join the lines of a single text.
    /* eslint-disable @typescript-eslint/no-deprecated -- no other function does this */
    if (index) document.execCommand('insertLineBreak');
    if (line) document.execCommand('insertText', false, line);
    /* eslint-enable */
  }
}

/** Returns the focused control, or the pressed one while `catchTyping` has the focus. */
export function focusedControl(): HTMLElement {
  const focused = document.activeElement as HTMLElement;
  return OPENERS.get(focused) ?? focused;
}
