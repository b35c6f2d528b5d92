/*
 * Draws each lock it is given as two icons, one for its subject and one for open or closed, with
 * the label as its tooltip. It decides nothing itself: the caller computes the locks. Rows are
 * tracked by icon, so the icons within one list must differ.
 */
import { Component, input } from '@angular/core';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import type { PeriodLock } from './period-locks.ts';

/** The three locks of a period, each with a tooltip that explains it. */
@Component({
  selector: 'sl-ftm-period-locks',
  imports: [SlIconComponent],
  template: `
    @for (lock of locks(); track lock.icon) {
      <span role="img" [class.open]="lock.isOpen" [title]="lock.label">
        <sl-icon [iconName]="lock.icon" />
        <sl-icon [iconName]="lock.isOpen ? 'sl-lock-open' : 'sl-lock-closed'" />
      </span>
    }
  `,
  styles: `
    :host {
      --sl-icon-size: 18px;
      display: inline-flex;
      gap: 0.75rem;
    }
    span {
      display: inline-flex;
      color: var(--sl-text);
    }
    .open {
      color: var(--sl-color-success);
    }
  `,
})
export class FtmPeriodLocksComponent {
  readonly locks = input.required<readonly PeriodLock[]>();
}
