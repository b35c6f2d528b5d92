import { DecimalPipe } from '@angular/common';
import {
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  afterRenderEffect,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import {
  type SlTagColor,
  SlTagComponent,
  type SlTagSize,
  type SlTagType,
} from '../tag/sl-tag-component.ts';
import { countFittingTags } from './count-fitting-tags.ts';

const TagCollectionMessages = { MORE: 'more...', ITEMS: 'items' } as const;

/** Shows as many tags as fit. The last tag counts the others, and its tooltip names them. */
@Component({
  selector: 'sl-tag-collection',
  imports: [DecimalPipe, SlTagComponent],
  templateUrl: './sl-tag-collection-component.html',
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 4px;
      min-width: 0;
    }
  `,
})
export class SlTagCollectionComponent<T extends object> {
  /** The fields `iconLeft` and `iconLeftColor` add an icon before the label. */
  readonly tags = input.required<readonly T[]>();
  /** The name of the field with the label. */
  readonly tagNameKey = input('name');
  readonly type = input<SlTagType>('tag');
  readonly color = input<SlTagColor>('blue');
  readonly size = input<SlTagSize>('large');
  readonly maxTagChars = input<number>();
  readonly maxLines = input(2);

  readonly pressed = output<T>();

  protected readonly messages = TagCollectionMessages;
  private readonly drawn = viewChildren<SlTagComponent, ElementRef<HTMLElement>>('drawnTag', {
    read: ElementRef,
  });
  private readonly width = signal(0);
  /** All tags are rendered once to measure their widths. */
  private readonly widths = linkedSignal<unknown, readonly number[] | undefined>({
    source: () => [this.tags(), this.size(), this.maxTagChars()],
    computation: () => undefined,
  });
  private readonly count = computed(() => {
    const widths = this.widths();
    if (!widths || !this.width()) return this.tags().length;
    return countFittingTags(widths, this.width(), this.maxLines());
  });
  protected readonly visibleTags = computed(() => this.tags().slice(0, this.count()));
  protected readonly hiddenTags = computed(() =>
    this.tags()
      .slice(this.count())
      .map(tag => this.read(tag, this.tagNameKey())),
  );

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const resizes = new ResizeObserver(() => this.width.set(element.clientWidth));
      resizes.observe(element);
      destroyRef.onDestroy(() => resizes.disconnect());
    });
    afterRenderEffect(() => {
      if (!this.widths() && element.clientWidth)
        this.widths.set(this.drawn().map(({ nativeElement }) => nativeElement.offsetWidth + 1));
    });
  }

  protected read(tag: T, field: string): string | undefined {
    return (tag as Record<string, string | undefined>)[field];
  }
}
