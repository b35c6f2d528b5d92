import { Service, signal } from '@angular/core';

/** Knows which elements scroll the lists inside them. */
@Service()
export class ScrollTargetService {
  private readonly targets = signal<readonly HTMLElement[]>([]);

  pushScrollTarget(element: HTMLElement): void {
    this.targets.update(targets => [...targets, element]);
  }

  pullScrollTarget(element: HTMLElement): void {
    this.targets.update(targets => targets.filter(target => target !== element));
  }

  /**
   * Returns the innermost scroll target around the content. A page keeps its own target while an
   * overlay has another one.
   */
  getScrollTarget(content: HTMLElement): HTMLElement | Window {
    const around = this.targets().filter(target => target.contains(content));
    return around.find(inner => around.every(target => target.contains(inner))) ?? window;
  }
}
