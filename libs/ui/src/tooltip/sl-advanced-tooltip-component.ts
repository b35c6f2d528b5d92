/*
 * Renders a help button and keeps the rows of `data` in a template that isn't displayed until it
 * is handed to `OverlayHost`. The same rows also go into the button's `data-hint` as plain text,
 * so both forms of the explanation follow the one input.
 */
import { Component, ElementRef, type TemplateRef, computed, inject, input } from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { OverlayHost } from '../layer/overlay-host.ts';

const AdvancedTooltipLabels = { MORE: 'More information' } as const;

/**
 * An icon with an explanation of several rows, which appears when the user points at it or presses
 * it.
 */
@Component({
  selector: 'sl-advanced-tooltip',
  imports: [SlIconComponent],
  template: `
    <button
      type="button"
      [attr.aria-label]="labels.MORE"
      [attr.data-hint]="hint()"
      (click)="toggle(rows)"
    >
      <sl-icon iconName="sl-help-center" />
    </button>
    <ng-template #rows>
      <dl>
        @for (row of data(); track $index) {
          <div>
            <dt>{{ row[0] }}:</dt>
            <dd>{{ row[1] }}</dd>
          </div>
        }
      </dl>
    </ng-template>
  `,
  styles: `
    button {
      position: relative;
      vertical-align: middle;
      border-radius: 50%;
      color: var(--sl-text-muted);
      --sl-icon-size: 14px;
    }
    button::after {
      content: '';
      position: absolute;
      inset: -0.75rem;
    }
    dl {
      display: grid;
      gap: 0.5rem;
      margin: 0;
      padding: 1rem 1.25rem;
      font: var(--sl-type-body-sm);
    }
    div {
      display: flex;
      gap: 0.25rem;
    }
    dt {
      color: var(--sl-text-muted);
    }
    dd {
      margin: 0;
    }
  `,
})
export class SlAdvancedTooltipComponent {
  private readonly host = inject(OverlayHost);
  /**
   * The component's own element, not the button inside it, is what `openPopover` receives together
   * with the rows.
   */
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * The template tracks rows by their index, so labels may repeat.
   */
  readonly data = input<readonly (readonly [label: string, value: string])[]>([]);

  protected readonly labels = AdvancedTooltipLabels;
  /**
   * One line per row: [['Rate', '5'], ['Tax', '1']] gives "Rate: 5", a line break and "Tax: 1".
   * Without rows it is an empty text.
   */
  protected readonly hint = computed(() =>
    this.data()
      .map(([label, value]) => `${label}: ${value}`)
      .join('\n'),
  );

  protected toggle(rows: TemplateRef<unknown>): void {
    this.host.openPopover(this.element, rows, { ariaLabel: AdvancedTooltipLabels.MORE });
  }
}
