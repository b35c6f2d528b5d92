import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { TEXT_VARIANTS, type TextElement, type TextVariant } from './text-variants.ts';

/** A text in one of the application's styles. */
@Component({
  selector: 'sl-text',
  imports: [NgTemplateOutlet],
  templateUrl: './sl-text-component.html',
  styleUrl: './sl-text-component.css',
  host: { '[class.inline]': 'tag() === "span"' },
})
export class SlTextComponent {
  readonly variant = input<TextVariant>('body');
  /** The HTML element. Defaults to the one of the variant. */
  readonly element = input<TextElement>();
  readonly textAlign = input<'left' | 'center' | 'right'>();
  readonly fontWeight = input<400 | 500 | 600 | 700 | 900>();
  readonly textTransform = input<'uppercase' | 'capitalize'>();
  /** The name of a color, such as "error". */
  readonly color = input<string>();
  /** The space below, as a multiple of a quarter rem, "px" or "default". */
  readonly spacing = input<string | number>();
  /** The number of lines after which the text is cut, at most 10. */
  readonly numberOfLines = input<number>();

  protected readonly tag = computed<TextElement>(
    () => this.element() ?? TEXT_VARIANTS[this.variant()],
  );
  protected readonly classes = computed(() => {
    const lines = this.numberOfLines();
    return [
      this.variant(),
      this.textAlign(),
      this.fontWeight() && `font-weight-${this.fontWeight()}`,
      this.textTransform(),
      this.color() && `!text-${this.color()}`,
      this.spacing() !== undefined && `!mb-${this.spacing()}`,
      lines && `lines-${Math.min(lines, 10)} lines`,
    ]
      .filter(Boolean)
      .join(' ');
  });
}
