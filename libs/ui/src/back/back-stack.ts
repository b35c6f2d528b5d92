import { Service } from '@angular/core';
import { Subject } from 'rxjs';

/** The open layers, from the bottom up, with what the Back button does to each. */
@Service()
export class BackStack {
  private readonly layers = new Map<object, (() => void) | undefined>();

  readonly changed = new Subject<void>();

  /** A layer without `dismiss` leaves Back to the router, as one that is part of the URL does. */
  set(layer: object, dismiss: (() => void) | undefined): void {
    this.layers.set(layer, dismiss);
    this.changed.next();
  }

  delete(layer: object): void {
    if (this.layers.delete(layer)) this.changed.next();
  }

  /** How many presses of Back go to layers before the router gets one. */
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
