/*
 * Shows the store's actions as tiles and lets the teacher reach one by search or by category. The
 * category and the selected action live in MyClassStore; computed values derive the current group,
 * its tiles and the select options from them. The component itself holds just the searched action,
 * which can bring a tile to the front and is replaced when the lists or the category change. After
 * each render that follows a new choice or new tiles, the chosen tile is scrolled into view.
 */
import {
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  afterRenderEffect,
  computed,
  inject,
  linkedSignal,
  untracked,
} from '@angular/core';
import { SaTileComponent } from '#app/shared/selection-assigner/components/sa-tile-component.ts';
import { getAppColor } from '#ui/color/get-app-color.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import {
  FormGroupedSelectComponent,
  type GroupedSelectValue,
} from '#ui/grouped-select/form-grouped-select-component.ts';
import type { GroupedSelectCategory } from '#ui/grouped-select/grouped-select-option.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { MyClassActionsService } from '../actions/my-class-actions-service.ts';
import { MyClassMessages as Messages } from '../my-class-messages.ts';
import { MyClassStore } from '../state/my-class-store.ts';
import {
  MY_CLASS_MOST_USED_LIMIT,
  type MyClassAction,
  type MyClassActionCategory,
  type MyClassActionGroup,
  type MyClassActionKey,
  isSameAction,
} from '../state/my-class-types.ts';

/**
 * The Record type makes the compiler demand an entry for each category, so a new category needs
 * one here.
 */
const COLORS: Readonly<Record<MyClassActionCategory, string>> = {
  most_used: 'community',
  most_used_by_list: 'community',
  hallpass: 'hall-pass',
  praise: 'behavior-praise',
  guidance: 'behavior',
  consequence: 'behavior-consequence',
  check_in: 'check-in',
  flex_time: 'flextime',
  communication: 'primary',
};

/**
 * Turns 'Hall pass' into 'hall-pass'. A run of spaces becomes one hyphen.
 */
const slug = (text: string) => text.toLowerCase().replace(/\s+/g, '-');

/**
 * Lets the teacher find and choose the action to assign. Projected content stands below the tiles.
 */
@Component({
  selector: 'sl-my-class-sidebar',
  imports: [
    FormGroupedSelectComponent,
    FormSelectComponent,
    SaTileComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
  ],
  templateUrl: './my-class-sidebar-component.html',
  styleUrl: './my-class-sidebar-component.css',
})
export class MyClassSidebarComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  protected readonly store = inject(MyClassStore);
  protected readonly types = inject(MyClassActionsService).types;
  protected readonly messages = Messages;
  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly isSameAction = isSameAction;

  /**
   * A computed of its own, so that other changes to the preferences, such as a new selected
   * action, do not reach the linked signal below while the category stays equal.
   */
  private readonly category = computed(() => this.store.preferences().category);
  /**
   * The action that was found by the search, or that was chosen when the page, its lists or the
   * category were opened. It stands among the first tiles.
   */
  private readonly searched = linkedSignal<unknown, MyClassActionKey | null>({
    source: () => [this.store.lists(), this.category()],
    // Read untracked, because otherwise each chosen tile would count as searched and could jump to
    // the front.
    computation: () => untracked(this.store.preferences).selectedAction,
  });

  /**
   * Each option carries its whole action as data, which searchActionChange reads back.
   */
  protected readonly searchOptions = computed((): GroupedSelectCategory[] =>
    this.store
      .actionGroups()
      .filter(({ hideFromSearch }) => !hideFromSearch)
      .map(group => ({
        ...lookOf(group),
        iconColor: lookOf(group).color,
        items: group.items.map(action => ({
          value: action.value,
          kind: action.assignmentType,
          label: action.label,
          icon: action.icon,
          iconNamespace: action.iconNamespace,
          color: action.color,
          disabled: action.disabled,
          data: action,
        })),
      })),
  );
  /**
   * Unlike the search, this also offers the groups that are hidden from it.
   */
  protected readonly categoryOptions = computed(() =>
    this.store.actionGroups().map(group => ({ ...lookOf(group), testId: group.id })),
  );

  /** The stored category may belong to a module that is now switched off. */
  protected readonly group = computed(() => {
    // Falls back to the first group, so the store must offer at least one.
    const groups = this.store.actionGroups();
    return groups.find(({ value }) => value === this.category()) ?? groups[0]!;
  });
  protected readonly tiles = computed(() => {
    const { items, label } = this.group();
    const isSearched = (action: MyClassAction) => isSameAction(action, this.searched());
    // It may no longer belong to the most used actions, but would still be assigned.
    const searched = this.store
      .actionGroups()
      .flatMap(group => group.items)
      .find(action => !action.disabled && isSearched(action));
    // The order stays if the searched action is already within the limit. Otherwise it goes first
    // and is filtered out of the rest, so it never appears twice.
    const ordered =
      !searched || items.slice(0, MY_CLASS_MOST_USED_LIMIT).some(isSearched)
        ? items
        : [searched, ...items.filter(action => !isSearched(action))];
    // The key includes the type because a value may repeat among types, for example hallpass:1 and
    // flex_time:1.
    return ordered.map(action => ({
      ...action,
      name: action.label,
      action,
      key: `${action.assignmentType}:${action.value}`,
      testClass: `myclass-tile-${slug(label)}-${action.value}`,
    }));
  });
  protected readonly emptySubtitle = computed(() =>
    this.group().value === 'most_used_by_list'
      ? Messages.NO_LIST_ACTIONS_SUBTITLE
      : Messages.NO_ACTIONS_SUBTITLE,
  );

  constructor() {
    afterRenderEffect(() => {
      // Both reads are there to make the effect run again: the tiles may be reordered, or another
      // one may be chosen.
      this.tiles();
      this.store.selectedAction();
      this.showChosenTile();
    });
  }

  /** On phones, the panel below the tiles covers some of them. It grows with the action's fields. */
  private showChosenTile(): void {
    const tile = this.element.querySelector<HTMLElement>('.tiles [aria-pressed=true]');
    if (!tile) return;
    // On phones, a panel 200 pixels high gives a margin of 208. Elsewhere the margin is 8.
    const covered = this.isMobileView() ? this.element.lastElementChild!.clientHeight : 0;
    tile.style.scrollMarginBottom = `${covered + 8}px`;
    tile.scrollIntoView({ block: 'nearest' });
  }

  protected searchActionChange(chosen: GroupedSelectValue): void {
    // Accepts one option, several or none: null becomes an empty array and gives undefined, and of
    // several options the first counts.
    const option = [chosen ?? []].flat()[0];
    if (!option) return;
    const action = option.data as MyClassAction;
    // Needed when the category stays the same. If it changes, the linked signal takes the selected
    // action from the store instead, which is this action by the time the tiles are read.
    this.searched.set(action);
    this.store.setPreferences({ category: option.category!.value as MyClassActionCategory });
    this.store.selectAction(action);
  }

  protected onCategoryChange(category: unknown): void {
    this.store.setPreferences({ category: category as MyClassActionCategory });
    // The category must be set first, because group() then already returns the new group. If it
    // has no enabled action, the selection becomes null.
    this.store.selectAction(this.group().items.find(({ disabled }) => !disabled) ?? null);
    // The pressed tile exists only after the next render. An event handler has no injection
    // context, so the injector is passed along.
    afterNextRender(
      () => this.element.querySelector<HTMLElement>('.tiles [aria-pressed=true]')?.focus(),
      { injector: this.injector },
    );
  }
}

/**
 * May stand below the class, because it is first called when a component exists and the module has
 * been evaluated.
 */
const lookOf = ({ value, label, icon, iconNamespace }: MyClassActionGroup) => ({
  value,
  label,
  icon,
  iconNamespace,
  color: getAppColor(COLORS[value]),
});
