import { Service } from '@angular/core';

/** How long less urgent code waits for the content of the first page, in milliseconds. */
const LONGEST_LOAD = 3000;
/** How long it takes to draw the content, in milliseconds. */
const DRAWING = 100;

const pause = (time: number) => new Promise(resolve => setTimeout(resolve, time));

/** Resolves `shown` when the first page is visible, so that less urgent code can load after it. */
@Service()
export class FirstPage {
  readonly shown: Promise<void>;
  /** Called when the splash screen has gone. */
  readonly markShown: () => void;
  /** What the page needs to show its content. It never rejects. */
  content: Promise<unknown> | undefined;

  constructor() {
    let resolve!: () => void;
    this.shown = new Promise(done => (resolve = done));
    this.markShown = () => {
      const drawn = this.content?.then(() => pause(DRAWING));
      void Promise.race([drawn, pause(LONGEST_LOAD)]).then(resolve);
    };
  }
}
