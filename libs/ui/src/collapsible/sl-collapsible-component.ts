import { NgTemplateOutlet } from '@angular/common';
import { Component, booleanAttribute, computed, input, linkedSignal } from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';

const CollapsibleMessages = {
  BUTTON_LABEL_COLLAPSE: 'View less',
  BUTTON_LABEL_EXPAND: 'View more',
} as const;

/**
 * Content that the user can fold while `enabled` is true. That is often the case only on phones.
 */
@Component({
  selector: 'sl-collapsible',
  imports: [NgTemplateOutlet, SlIconComponent],
  templateUrl: './sl-collapsible-component.html',
  styleUrl: './sl-collapsible-component.css',
  host: { '[class]': 'btnPosition()' },
})
export class SlCollapsibleComponent {
  readonly collapseText = input<string>(CollapsibleMessages.BUTTON_LABEL_COLLAPSE);
  readonly expandText = input<string>(CollapsibleMessages.BUTTON_LABEL_EXPAND);
  readonly enabled = input(true, { transform: booleanAttribute });
  readonly initiallyCollapsed = input(false, { transform: booleanAttribute });
  /** "beside" puts the button at the end of the content's last line, which leaves `--toggle-width` free for it. */
  readonly btnPosition = input<'above' | 'below' | 'beside'>('below');

  /** Keeps the user's choice while `enabled` is false. */
  protected readonly isFolded = linkedSignal(() => this.initiallyCollapsed());
  protected readonly isCollapsed = computed(() => this.enabled() && this.isFolded());
}
