import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input, output } from '@angular/core';
import { AppColorPipe } from '../color/app-color-pipe.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { SlPressComponent } from '../press/sl-press-component.ts';

export type SlTagColor = 'blue' | 'green' | 'yellow' | 'red' | 'grey';
export type SlTagSize = 'large' | 'small';
export type SlTagType = 'tag' | 'button' | 'select-tag' | 'removeable-select-tag';

/** Shows a state in a word. All types except "tag" can be pressed. */
@Component({
  selector: 'sl-tag',
  imports: [AppColorPipe, NgTemplateOutlet, SlIconComponent, SlPressComponent],
  templateUrl: './sl-tag-component.html',
  styleUrl: './sl-tag-component.css',
  host: {
    '[style.--color]': '`var(--sl-tag-${color()})`',
    '[style.--background]': '`var(--sl-tag-${color()}-bg)`',
    '[style.--glyph]': '`var(--sl-tag-${color()}-glyph)`',
  },
})
export class SlTagComponent {
  readonly type = input<SlTagType>('tag');
  readonly color = input<SlTagColor>('blue');
  readonly size = input<SlTagSize>('large');
  /** Longer labels are cut. */
  readonly maxChars = input<number>();
  readonly iconLeft = input<string>();
  readonly iconLeftColor = input('primary');
  readonly buttonIconName = input('chevron_right');

  readonly pressed = output();

  protected readonly glyph = computed(() => {
    if (this.type() === 'button') return this.buttonIconName();
    return this.type() === 'removeable-select-tag' ? 'close' : undefined;
  });
}
