import { NgTemplateOutlet } from '@angular/common';
import { Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { SlPressComponent } from '../press/sl-press-component.ts';
import { SlSpinnerComponent } from '../spinner/sl-spinner-component.ts';

export type SlBtnVariant =
  | 'filled'
  | 'outlined'
  | 'text'
  | 'text-secondary'
  | 'destructive'
  | 'icon'
  | 'icon-secondary'
  | 'icon-destructive';

/** The application's button. Its text is also its accessible name if only the icon is visible. */
@Component({
  selector: 'sl-btn',
  imports: [NgTemplateOutlet, SlIconComponent, SlPressComponent, SlSpinnerComponent],
  templateUrl: './sl-btn-component.html',
  styleUrl: './sl-btn-component.css',
  host: {
    '[class.wide]': 'wide()',
    '[class.responsive]': 'responsive()',
  },
})
export class SlBtnComponent {
  private readonly runtime = inject(AppRuntimeService);

  readonly variant = input<SlBtnVariant>('filled');
  readonly size = input<'xsmall' | 'small' | 'medium' | 'large' | 'kiosk'>('medium');
  readonly icon = input<string>();
  readonly iconColor = input<string>();
  readonly iconRight = input<string>();
  /** The accessible name, if the text isn't clear enough. */
  readonly label = input<string>();
  /**
   * An explanation beyond the text. A button with only an icon shows its name as a tooltip by
   * default.
   */
  readonly tooltip = input<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Shows that the action of this button is under way. */
  readonly loading = input(false, { transform: booleanAttribute });
  /** Marks the selected one of several buttons. */
  readonly active = input(false, { transform: booleanAttribute });
  readonly wide = input(false, { transform: booleanAttribute });
  /** Lets the button fill its container on phones. Defaults to true. */
  readonly canGrow = input(true, { transform: booleanAttribute });
  /** Gives the button the full width on phones. */
  readonly responsive = input(false, { transform: booleanAttribute });
  /** Gives the button the focus when its dialog opens. */
  readonly focusInitial = input(false);
  readonly attrType = input<'button' | 'submit'>('button');
  /** The ID of the form to submit, for a button outside of it. */
  readonly attrFormId = input<string>();
  readonly href = input<string>();
  readonly target = input('_self');
  /** Names the button for analytics and tests. */
  readonly id = input<string>();

  readonly pressed = output();

  /** The phone shell can't open another tab. */
  protected readonly linkTarget = computed(() =>
    this.runtime.isNativeApp() ? '_self' : this.target(),
  );
  protected readonly isIcon = computed(() => this.variant().startsWith('icon'));
  protected readonly name = computed(
    () => this.label() ?? (this.isIcon() ? this.tooltip() : undefined),
  );
  protected readonly classes = computed(() =>
    [
      'button',
      this.variant(),
      this.size(),
      this.active() && 'active',
      this.wide() ? 'wide' : this.canGrow() && 'mobile-wide',
    ]
      .filter(Boolean)
      .join(' '),
  );
}
