import { Directive, TemplateRef, inject, input } from '@angular/core';
import type { Observable } from 'rxjs';
import type { StreamEntry } from '#wire/live-list/item-list.ts';
import type { ListSource } from './list-source.ts';

/** Determines the type of a list's items: the list itself, or the call that streams them. */
type ItemsOf<T> = ListSource<T> | ((request: never) => Observable<{ item?: T | undefined }>) | '';

interface StreamItemContext<T> extends StreamEntry<T> {
  readonly $implicit: T;
  readonly itemIndex: number;
}

export type StreamItemTemplate<T> = TemplateRef<StreamItemContext<T>>;

/** The template of a list's items: `<ng-template [slStreamItem]="client.streamPolls" let-poll>`. */
@Directive({ selector: '[slStreamItem], [slTableStreamRow]' })
export class SlStreamItemDirective<T> {
  readonly slStreamItem = input<ItemsOf<T>>('');
  /** The template for the cells of a table row. */
  readonly slTableStreamRow = input<ItemsOf<T>>('');
  readonly template = inject<StreamItemTemplate<T>>(TemplateRef);

  static ngTemplateContextGuard<T>(
    _directive: SlStreamItemDirective<T>,
    context: unknown,
  ): context is StreamItemContext<T> {
    return !!context;
  }
}

/** The header cells of a list that is shown as a table. */
@Directive({ selector: '[slTableStreamHeader]' })
export class SlTableStreamHeaderDirective {
  readonly template = inject<TemplateRef<unknown>>(TemplateRef);
}
