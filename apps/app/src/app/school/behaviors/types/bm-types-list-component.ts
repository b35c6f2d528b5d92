import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { toBehaviorCategory } from '#domain/behavior/behavior-category.ts';
import type { ConsequenceType, PbisType } from '#generated/pbis';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { ScrollIntoViewDirective } from '#ui/scroll-target/scroll-into-view-directive.ts';
import { compareTexts } from '#ui/sort/compare-texts.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { type CategoryStyle, typeLook } from '../type-look.ts';
import { BmTypesListMessages } from './type-messages.ts';

/** The types of one category, each with an edit button and a switch. */
@Component({
  selector: 'sl-bm-types-list',
  imports: [
    FormToggleComponent,
    ScrollIntoViewDirective,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlIconComponent,
  ],
  template: `
    <header>
      <sl-icon
        icon-namespace="sorla.behaviors"
        [iconName]="categoryLook().icon"
        [iconColor]="categoryLook().color"
      />
      <h2>{{ texts().title }}</h2>
      <span aria-hidden="true">{{ messages.COLUMN_TITLE_EDIT }}</span>
      <span aria-hidden="true">{{ messages.COLUMN_TITLE_STATUS }}</span>
    </header>
    @if (rows().length) {
      <ul>
        @for (row of rows(); track row.item.id) {
          @let isNew = row.item.id === newId();
          <li [class.inactive]="!row.item.active" [class.glow]="isNew" [slScrollIntoView]="isNew">
            <sl-icon
              variant="raised-accent"
              [icon-namespace]="row.iconNamespace"
              [iconName]="row.icon"
              [iconColor]="row.color"
            />
            <b>{{ row.item.name }}</b>
            <sl-btn variant="icon" size="small" icon="sl-edit" (pressed)="edit.emit(row.item)">
              {{ messages.COLUMN_TITLE_EDIT }} {{ row.item.name }}
            </sl-btn>
            <sl-form-toggle
              id="pbis-behaviors-click-toggle"
              hideLabel
              [label]="messages.COLUMN_TITLE_STATUS + ': ' + row.item.name"
              [value]="row.item.active"
              (valueChange)="toggleActive.emit({ item: row.item, active: $event })"
            />
          </li>
        }
      </ul>
    } @else {
      <sl-empty-state [title]="texts().empty" [subtitle]="texts().hint" />
    }
  `,
  styleUrl: './bm-types-list-component.css',
})
export class BmTypesListComponent<T extends PbisType | ConsequenceType> {
  /** The types of all categories. */
  readonly items = input.required<readonly T[]>();
  readonly category = input.required<number>();
  readonly categoryStyle = input.required<CategoryStyle>();
  readonly texts = input.required<Record<'title' | 'empty' | 'hint', string>>();
  readonly edit = output<T>();
  readonly toggleActive = output<{ item: T; active: boolean }>();

  protected readonly messages = BmTypesListMessages;
  protected readonly categoryLook = computed(
    () => this.categoryStyle()[toBehaviorCategory(this.category())],
  );
  /** The type that was added since the list was shown. */
  protected readonly newId = linkedSignal<readonly T[], number | undefined>({
    source: this.items,
    computation: (items, before) =>
      before?.source.length
        ? items.find(({ id }) => !before.source.some(known => known.id === id))?.id
        : undefined,
  });
  protected readonly rows = computed(() =>
    this.items()
      .filter(({ categoryId }) => categoryId === this.category())
      .sort((a, b) => compareTexts(a.name, b.name))
      .map(item => ({ item, ...typeLook(item, this.categoryStyle()) })),
  );
}
