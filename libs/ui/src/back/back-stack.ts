import { Service } from '@angular/core';
import { Subject } from 'rxjs';

/** The open layers, from bottom to top, each with the function that Back calls. */
@Service()
export class BackStack {
  private readonly layers = new Map<object, (() => void) | undefined>();

  readonly changed = new Subject<void>();

  /** Without `dismiss`, the router handles Back, as for layers that are part of the URL. */
  set(layer: object, dismiss: (() => void) | undefined): void {
    this.layers.set(layer, dismiss);
    this.changed.next();
  }

  delete(layer: object): void {
    if (this.layers.delete(layer)) this.changed.next();
  }

  /** The number of layers that Back closes before the router handles it. */
  depth(): number {
    const layers = [...this.layers.values()];
    return layers.length - 1 - layers.lastIndexOf(undefined);
  }

  isTop(layer: object | null): boolean {
    return [...this.layers.keys()].at(-1) === layer;
  }

  dismissTop(): void {
    [...this.layers.values()].at(-1)?.();
  }
}
