import { Service, signal } from '@angular/core';

/** The elements that scroll the lists within them, the innermost last. */
@Service()
export class ScrollTargetService {
  private readonly targets = signal<readonly HTMLElement[]>([]);

  pushScrollTarget(element: HTMLElement): void {
    this.targets.update(targets => [...targets, element]);
  }

  pullScrollTarget(element: HTMLElement): void {
    this.targets.update(targets => targets.filter(target => target !== element));
  }

  /** What scrolls the content. A page keeps its target while an overlay above it has another. */
  getScrollTarget(content: HTMLElement): HTMLElement | Window {
    return this.targets().findLast(target => target.contains(content)) ?? window;
  }
}
