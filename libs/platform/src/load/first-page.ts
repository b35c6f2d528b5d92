import { Service } from '@angular/core';

/** How long less urgent code waits for the content of the first page, in milliseconds. */
const LONGEST_LOAD = 3000;
/** How long it takes to draw the content, in milliseconds. */
const DRAWING = 100;

const pause = (time: number) => new Promise(resolve => setTimeout(resolve, time));

@Service()
export class FirstPage {
  /** Resolves when the first page is visible, perhaps without its content. */
  readonly visible: Promise<void>;
  /** Resolves when the page shows its content too, so that less urgent code can load after it. */
  readonly shown: Promise<void>;
  /** Called when the splash screen has gone. */
  readonly markShown: () => void;
  /** What the page needs to show its content. It never rejects. */
  content: Promise<unknown> | undefined;

  constructor() {
    let markShown!: () => void;
    this.visible = new Promise(resolve => (markShown = resolve));
    this.markShown = markShown;
    this.shown = this.visible.then(async () => {
      const drawn = this.content?.then(() => pause(DRAWING));
      await Promise.race([drawn, pause(LONGEST_LOAD)]);
    });
  }
}
