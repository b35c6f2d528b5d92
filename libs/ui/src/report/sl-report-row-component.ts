import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  ElementRef,
  type TemplateRef,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { SlAvatarComponent } from '../avatar/sl-avatar-component.ts';
import { FormCheckboxComponent } from '../checkbox/form-checkbox-component.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { OverlayHost } from '../layer/overlay-host.ts';
import { SlMenuItemComponent } from '../menu/sl-menu-item-component.ts';
import { SlPressComponent } from '../press/sl-press-component.ts';
import type { Selection } from '../selection/create-selection.ts';
import { SlTagComponent } from '../tag/sl-tag-component.ts';
import type { ReportTable } from './create-report-table.ts';
import { hasCardLine, toCardCells, toCardLine } from './card-cells.ts';
import { toReportCells } from './report-cell.ts';
import { ReportTableMessages } from './report-messages.ts';
import type { RowAction } from './row-actions.ts';
import type { ColumnInfo } from './column-info.ts';

const CONTROLS = 'a, button, input, label';

/** A row of a report table. On phones it is a card, which unfolds to show all values. */
@Component({
  selector: 'tr[slReportRow]',
  imports: [
    FormCheckboxComponent,
    NgTemplateOutlet,
    RouterLink,
    SlAvatarComponent,
    SlIconComponent,
    SlMenuItemComponent,
    SlPressComponent,
    SlTagComponent,
  ],
  templateUrl: './sl-report-row-component.html',
  styleUrls: ['./sl-report-row-component.css', './report-card-line.css'],
  host: {
    '[class.is-selected]': 'selection()?.isSelected(row())',
    '[class.is-card]': 'isCard()',
    '[class.is-open]': 'isOpen()',
    '[class.has-line]': 'hasLine()',
    '[class.has-portrait]': 'isCard() && hasPortrait()',
    '(click)': 'pressCard($event)',
  },
})
export class SlReportRowComponent<T> {
  readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly overlayHost = inject(OverlayHost);

  readonly row = input.required<T>({ alias: 'slReportRow' });
  readonly table = input.required<ReportTable<T>>();
  readonly columns = input.required<readonly ColumnInfo<T>[]>();
  /**
   * The number of omitted columns between the first and the second rendered one, and after the
   * last.
   */
  readonly skipped = input({ before: 0, after: 0 });
  readonly selection = input<Selection<T>>();
  readonly isCard = input(false);
  readonly opened = output();

  protected readonly messages = ReportTableMessages;
  readonly isOpen = signal(false);
  protected readonly cells = computed(() => toReportCells(this.row(), this.columns()));
  protected readonly shownCells = computed(() =>
    this.isCard() ? toCardCells(this.cells(), this.isOpen()) : this.cells(),
  );
  protected readonly hasLine = computed(() => this.isCard() && hasCardLine(this.cells()));
  protected readonly line = computed(() => (this.hasLine() ? toCardLine(this.cells()) : ''));
  protected readonly hasPortrait = computed(() =>
    this.cells().some(({ isPortrait }) => isPortrait),
  );
  /** The accessible name, which distinguishes the row's buttons from those of other rows. */
  protected readonly name = computed(() => {
    const titles = this.cells().filter(({ classes }) => classes.includes('is-title'));
    return titles.map(({ text }) => text).join(' ');
  });

  protected readonly choices = signal<RowAction<T>['choices']>([]);
  private readonly menu = viewChild.required<TemplateRef<unknown>>('menu');

  /** Pressing the upper part of a card has the same effect as its arrow. */
  protected pressCard({ target, clientY }: MouseEvent): void {
    if (!this.isCard() || (target as Element).closest(CONTROLS)) return;
    const details = this.element.querySelector('.is-detail, .actions');
    if (!details || clientY < details.getBoundingClientRect().top) this.toggle();
  }

  protected toggle(): void {
    this.isOpen.update(isOpen => !isOpen);
    if (this.isOpen()) this.opened.emit();
  }

  protected run(action: RowAction<T>, index: number): void {
    if (!action.choices) {
      action.run(this.row(), this.table());
      return;
    }
    this.choices.set(action.choices);
    const button = this.element.querySelectorAll<HTMLElement>('.actions button')[index]!;
    this.overlayHost.openPopover(button, this.menu(), { ariaLabel: action.label });
  }
}
