import { Component, ElementRef, booleanAttribute, computed, inject, input } from '@angular/core';
import { SlPressComponent } from '../press/sl-press-component.ts';
import { type LegacyColor, legacyColorToken } from './legacy-color.ts';

/**
 * The button of the older screens, whose look is given in words: "outline", "text", "clear",
 * "raised", "block". It looks like `sl-btn`. A filled button submits the form that contains it.
 */
@Component({
  selector: 'sl-button, sl-button-block, sl-button-outline',
  imports: [SlPressComponent],
  template: `
    <button
      slPress
      [type]="look() === 'filled' ? 'submit' : 'button'"
      [class]="['button', 'medium', look()]"
      [class.raised]="words().includes('raised')"
      [class.wide]="isBlock()"
      [class.active]="active()"
      [class.gradient]="color() === 'gradient'"
      [disabled]="disabled()"
    >
      <ng-content />
    </button>
  `,
  styleUrl: './sl-button-component.css',
  host: {
    '[class.block]': 'isBlock()',
    '[class.colored]': 'token()',
    '[style.--sl-button-color]': 'token() && `var(--sl-color-${token()})`',
  },
})
export class SlButtonComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly type = input('');
  readonly color = input<LegacyColor>('primary');
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly active = input(false, { transform: booleanAttribute });

  /** "outline" can be part of the type or of the element's name. */
  protected readonly words = computed(() => `${this.type()} ${this.element.localName}`);
  protected readonly look = computed(() => {
    if (this.words().includes('outline')) return 'outlined';
    return /text|clear/.test(this.words()) ? 'text' : 'filled';
  });
  protected readonly isBlock = computed(() => this.words().includes('block'));
  protected readonly token = computed(() => legacyColorToken(this.color()));
}
