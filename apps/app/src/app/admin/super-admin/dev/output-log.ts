import { signal } from '@angular/core';
import { format } from 'date-fns';

const PAGE_LENGTH = 5000;
const STAMP_PAUSE = 1000;

/** Shared by all logs, so that simultaneous lines have the same time. */
let lastStamp = 0;

/**
 * Lines of text, the newest first. The time is added after each pause. Full pages are stored
 * separately.
 */
export class OutputLog {
  readonly output = signal('');
  readonly outputPages = signal<readonly string[]>([]);

  clear(): void {
    this.output.set('');
    this.outputPages.set([]);
  }

  appendOutput(line: string): void {
    const now = Date.now();
    let text = this.output();
    if (now - lastStamp > STAMP_PAUSE) {
      lastStamp = now;
      text = `[${format(now, 'h:mm:ss aaa')}]\n${text}`;
    }
    text = `${line}\n${text}`;
    const isFull = text.length > PAGE_LENGTH;
    if (isFull) this.outputPages.update(pages => [...pages, text]);
    this.output.set(isFull ? '' : text);
  }
}
