import { Service, signal } from '@angular/core';

/** The elements that scroll the lists within them. */
@Service()
export class ScrollTargetService {
  private readonly targets = signal<readonly HTMLElement[]>([]);

  pushScrollTarget(element: HTMLElement): void {
    this.targets.update(targets => [...targets, element]);
  }

  pullScrollTarget(element: HTMLElement): void {
    this.targets.update(targets => targets.filter(target => target !== element));
  }

  /** The innermost around the content. A page keeps its target while an overlay above it has another. */
  getScrollTarget(content: HTMLElement): HTMLElement | Window {
    const around = this.targets().filter(target => target.contains(content));
    return around.find(inner => around.every(target => target.contains(inner))) ?? window;
  }
}
