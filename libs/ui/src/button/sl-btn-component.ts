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

/** The app's button. Its text names it, also where only the icon is seen. */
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
  /** Names the button where its text doesn't. */
  readonly label = input<string>();
  /** Says more than the text. A button that shows only its icon tells its name there without being asked. */
  readonly tooltip = input<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Something runs that was started here. */
  readonly loading = input(false, { transform: booleanAttribute });
  /** Chosen, of several. */
  readonly active = input(false, { transform: booleanAttribute });
  readonly wide = input(false, { transform: booleanAttribute });
  /** On phones the button fills its place, */
  readonly canGrow = input(true, { transform: booleanAttribute });
  /** and takes the whole width. */
  readonly responsive = input(false, { transform: booleanAttribute });
  /** Has the focus when its dialog opens. */
  readonly focusInitial = input(false);
  readonly attrType = input<'button' | 'submit'>('button');
  /** The form that the button submits, where it doesn't stand inside. */
  readonly attrFormId = input<string>();
  readonly href = input<string>();
  readonly target = input('_self');
  /** Names the button for analytics and tests. */
  readonly id = input<string>();

  readonly pressed = output();

  /** The phone shell has one view only. */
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
