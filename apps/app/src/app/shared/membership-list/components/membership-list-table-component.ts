/*
 * Shows membership lists as rows, in pages if there are many, and carries out the actions on them.
 * Rows flow from `loaded`, which finds them by type or by entry, through the writable `rows` to
 * `shown`, the part that is displayed. Actions write their result straight into `rows` instead of
 * loading everything again. They then call `endOldLoad`, so that a load started earlier can't
 * bring back old data. Rows are matched by `keyOf`, since a list that isn't saved has no ID yet.
 */
import { DecimalPipe, NgTemplateOutlet } from '@angular/common';
import {
  Component,
  DestroyRef,
  type TemplateRef,
  ViewContainerRef,
  booleanAttribute,
  computed,
  contentChild,
  inject,
  input,
  linkedSignal,
  output,
  resource,
  signal,
} from '@angular/core';
import type { Observable } from 'rxjs';
import type { MembershipListFlag } from '#domain/membership-list/membership-list-flag.ts';
import type { MembershipListRecord } from '#domain/membership-list/membership-list-record.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { MembershipListTypeConfigs } from '#domain/membership-list/membership-list-type-configs.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { type PageEvent, pageOf } from '#ui/paginator/page-of.ts';
import { SlPaginatorComponent } from '#ui/paginator/sl-paginator-component.ts';
import { onEvent } from '#ui/select/on-event.ts';
import { ScrollIntoViewDirective } from '#ui/scroll-target/scroll-into-view-directive.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { SlTooltipComponent } from '#ui/text/sl-tooltip-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { injectSwitchSaver } from '#ui/toggle/inject-switch-saver.ts';
import type { PeopleSelectorPageData } from '#app/shared/people-selector/people-selector-page-data.ts';
import {
  type MembershipListEditData,
  MembershipListEditDialogComponent,
  type MembershipListEditResult,
} from '../edit/membership-list-edit-dialog-component.ts';
import type { ListMembershipData } from '../list-membership-selector.ts';
import { MembershipListTableMessages } from '../membership-list-messages.ts';
import {
  type MembershipListEntry,
  type MembershipListRow,
  imageOf,
  nameOf,
} from '../membership-list-row.ts';
import { MembershipListRowsService } from '../membership-list-rows-service.ts';

/**
 * The order matters: the first entry is both the initial page size and the number of rows above
 * which the table is paged.
 */
const PAGE_SIZES = [100, 50, 20] as const;

/**
 * A list that isn't saved yet is known by its `tempId`. Once the saved record replaces the row,
 * its key becomes the `id`.
 */
const keyOf = ({ id, tempId }: MembershipListRow) => id ?? tempId;

/** A table of membership lists with their actions. */
@Component({
  selector: 'sl-membership-list-table',
  imports: [
    DecimalPipe,
    FormToggleComponent,
    NgTemplateOutlet,
    ScrollIntoViewDirective,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlIconComponent,
    SlLoadStatusComponent,
    SlPaginatorComponent,
    SlSpinnerComponent,
    SlTooltipComponent,
  ],
  templateUrl: './membership-list-table-component.html',
  styleUrl: './membership-list-table-component.css',
  host: { '[class]': '[variant(), hideHeader() ? "no-headers" : "with-headers"]' },
})
export class MembershipListTableComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly overlays = inject(ModalOverlayService);
  private readonly saveSwitch = injectSwitchSaver({ reload: () => this.refresh() });
  private readonly service = inject(MembershipListRowsService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly viewContainer = inject(ViewContainerRef);

  /** Shows every list of these types, in this order. Without it, the table shows `lists`. */
  readonly types = input<readonly MembershipListType[]>();
  /**
   * Read only while `types` is undefined. An empty `types` array counts as set.
   */
  readonly lists = input<readonly MembershipListEntry[]>([]);
  /** Creates a list for a type that has none. */
  readonly autoCreate = input(false, { transform: booleanAttribute });
  /**
   * Each emission starts a new load, and the present rows stay until it is answered.
   */
  readonly refreshList = input<Observable<unknown>>();
  /** The ID of a new list. The page scrolls to its row when it appears. */
  readonly newId = input(0);

  /** "secondary" fits among the fields of a form. */
  readonly variant = input<'primary' | 'secondary'>('primary');
  readonly hideHeader = input(false, { transform: booleanAttribute });
  readonly descriptions = input(true, { transform: booleanAttribute });
  readonly useDefaultListName = input(false, { transform: booleanAttribute });
  readonly showDeniedPasses = input(false, { transform: booleanAttribute });
  readonly placeholderIcon = input<string>();

  readonly canChangeName = input(false, { transform: booleanAttribute });
  readonly canChangeColor = input(false, { transform: booleanAttribute });
  readonly canChangePriority = input(false, { transform: booleanAttribute });
  readonly canChangeImage = input(false, { transform: booleanAttribute });
  readonly canChangeStatus = input(false, { transform: booleanAttribute });
  readonly canDelete = input(false, { transform: booleanAttribute });
  readonly canRemoveAll = input(false, { transform: booleanAttribute });
  /** Adds a switch for no-party groups. It says whether the group applies in this module. */
  readonly flag = input<MembershipListFlag>();
  /** Replaces the table's own editor. */
  readonly editListFn = input((row: MembershipListRow): unknown => this.editList(row));

  /** The following four inputs are passed to the people selector. */
  readonly excludedRoles = input<readonly string[]>([]);
  readonly metadata = input<ListMembershipData['metadata']>();
  readonly dontCloseModal = input(false, { transform: booleanAttribute });
  readonly defaultSort = input<PeopleSelectorPageData['defaultSort']>();

  readonly listUpdated = output<MembershipListRecord>();
  readonly navigateToDeniedPasses = output<MembershipListRow>();

  protected readonly assetOverrideTemplate =
    contentChild<TemplateRef<unknown>>('assetOverrideTemplate');
  protected readonly emptyStateTemplate = contentChild<TemplateRef<unknown>>('emptyStateTemplate');
  protected readonly messages = MembershipListTableMessages;
  protected readonly pageSizes = PAGE_SIZES;
  protected readonly imageOf = imageOf;

  /**
   * `editList` hands these permissions to the editor. Changing the status and removing all members
   * are missing, because the table handles them itself.
   */
  private readonly config = computed(() => ({
    changeName: this.canChangeName(),
    changeColor: this.canChangeColor(),
    changePriority: this.canChangePriority(),
    changeImage: this.canChangeImage(),
    canDelete: this.canDelete(),
  }));
  /**
   * One permission is enough: `canDelete` alone makes this true, but `canChangeStatus` alone
   * doesn't.
   */
  protected readonly canEdit = computed(() => Object.values(this.config()).includes(true));

  /**
   * Part of the params below, so raising it starts a new load even if the lists are the same.
   */
  private readonly refreshes = signal(0);
  protected readonly loaded = resource({
    // Compared by content, because callers create new arrays for the same lists.
    params: () => JSON.stringify([this.refreshes(), this.types() ?? this.lists()]),
    // The loader isn't tracked, so a change of `autoCreate` alone doesn't start a load. The new
    // value applies from the next one.
    loader: (): Promise<readonly MembershipListRow[]> => {
      const types = this.types();
      return types
        ? this.service.findByTypes(types, this.autoCreate())
        : this.service.findByEntries(this.lists());
    },
  });
  /** The previous rows stay while others load or fail to load. */
  protected readonly rows = linkedSignal<
    readonly MembershipListRow[] | undefined,
    readonly MembershipListRow[]
  >({
    // `hasValue` has to be asked first, because reading the value of a failed resource throws.
    source: () => (this.loaded.hasValue() ? this.loaded.value() : undefined),
    // With rows [A, B], a reload makes the source undefined and [A, B] stays, including changes
    // made here. The next answer replaces them all. Before the first answer the result is [].
    computation: (present, previous) => present ?? previous?.value ?? [],
  });
  protected readonly page = signal<PageEvent>({ pageIndex: 0, pageSize: PAGE_SIZES[0] });
  /**
   * Compared with the largest page size, not the chosen one: 100 rows are shown in full, and 101
   * are paged.
   */
  protected readonly isPaged = computed(() => this.rows().length > PAGE_SIZES[0]);
  protected readonly shown = computed(() =>
    this.isPaged() ? pageOf(this.rows(), this.page()) : this.rows(),
  );
  /** Prevents another press from creating a second list before the new one has its ID. */
  protected readonly isCreating = signal(false);

  constructor() {
    onEvent(this.refreshList, () => this.refresh());
  }

  protected name(row: MembershipListRow): string {
    // The row must have a list type, because destructuring a missing config would throw.
    const { defaultConfig } = MembershipListTypeConfigs[row.listType!];
    return nameOf(this.useDefaultListName() ? defaultConfig : row);
  }

  protected description({ listType }: MembershipListRow): string {
    return this.descriptions() ? MembershipListTypeConfigs[listType!].description : '';
  }

  /**
   * For a no-party group only this module's flag counts: with `active` true and no flags, the
   * switch is off. Other types use `active`, and a missing value means off.
   */
  protected getListActive({ listType, flags = [], active = false }: MembershipListRow): boolean {
    return listType === MembershipListType.NO_PARTY ? flags.includes(this.flag()!) : active;
  }

  /**
   * If the service resolves to undefined, `update` leaves the table as it is.
   */
  protected async openPeopleSelector(row: MembershipListRow): Promise<void> {
    const data = { excludedRoles: this.excludedRoles(), metadata: this.metadata() };
    const options = { dontCloseModal: this.dontCloseModal(), defaultSort: this.defaultSort() };
    this.update(row, await this.service.changeMembers(row, data, options));
  }

  protected async openRemoveAllMembers(row: MembershipListRow): Promise<void> {
    this.update(row, await this.service.removeAllMembers(row));
  }

  /**
   * Gives `saveSwitch` two separate steps: `show` alters only the row on screen, and `save` stores
   * the new state.
   */
  protected async changeStatus(row: MembershipListRow, active: boolean): Promise<void> {
    const flag = this.flag();
    // Used for both the row on screen and the stored list, so that the two change in the same way.
    const withStatus = (list: MembershipListRow, isOn: boolean): MembershipListRow => {
      if (list.listType !== MembershipListType.NO_PARTY) return { ...list, active: isOn };
      // Taking the flag out first prevents a duplicate and keeps the flags of other modules. For
      // flag B, [A, B] becomes [A, B] when switched on and [A] when switched off.
      const others = (list.flags ?? []).filter(one => one !== flag);
      // `active` stays true even when switching off, because only the flag says whether the group
      // applies in this module.
      return { ...list, active: true, flags: isOn && flag ? [...others, flag] : others };
    };
    const change = {
      id: keyOf(row),
      active,
      // Works on the row as it is now, not on the one passed in, so other changes made in the
      // meantime are kept.
      show: (isOn: boolean) => this.change(row, shown => withStatus(shown, isOn)),
      save: async () => {
        const saved = await this.service.saveStatus(row, list => withStatus(list, active));
        // A new list has to take over the saved record to get its ID, and is still found by its
        // `tempId` here. A list that has an ID already shows its state, so `listUpdated` isn't
        // emitted for it.
        if (!row.id) this.update(row, saved);
      },
    };
    const succeeded = active ? this.messages.STATUS_ACTIVE : this.messages.STATUS_INACTIVE;
    if (!row.id) this.isCreating.set(true);
    const failed = this.messages.STATUS_ERROR;
    await this.saveSwitch(change, { failed, succeeded, retry: false });
    if (!row.id) this.isCreating.set(false);
    // Comes after the save, so that a repeated load is requested only once the save has ended.
    this.endOldLoad();
  }

  private editList(row: MembershipListRow): void {
    const data: MembershipListEditData = { list: row, config: this.config() };
    // The `{}` default covers an editor that closes without data: both fields are then undefined,
    // and nothing changes.
    this.overlays
      .open<MembershipListEditResult>(
        MembershipListEditDialogComponent,
        { data },
        this.viewContainer,
      )
      .afterClosed.subscribe(({ data: { updatedList, deletedListId } = {} }) => {
        if (updatedList) {
          this.update(row, updatedList);
          this.snackBar.success(MembershipListTableMessages.EDIT_SUCCESS);
        } else if (deletedListId) {
          // Compares `id` alone, so rows that aren't saved yet are kept.
          this.rows.update(rows => rows.filter(({ id }) => id !== deletedListId));
          this.endOldLoad();
          this.snackBar.success(MembershipListTableMessages.DELETE_SUCCESS);
        }
      });
  }

  /**
   * The component may be gone by the time a request or dialog ends, and emitting from a destroyed
   * output throws. The row changes before `listUpdated` is emitted, so listeners find the table up
   * to date.
   */
  private update(row: MembershipListRow, list: MembershipListRecord | undefined): void {
    if (!list || this.destroyRef.destroyed) return;
    this.change(row, () => list);
    this.endOldLoad();
    this.listUpdated.emit(list);
  }

  private refresh(): void {
    this.refreshes.update(count => count + 1);
  }

  /** The answer to a load that is already running would undo the change. */
  private endOldLoad(): void {
    // A new load makes the resource ignore the answer to the running one. If none is running, the
    // local change is enough and no request is made.
    if (this.loaded.isLoading()) this.refresh();
  }

  private change(
    row: MembershipListRow,
    change: (shown: MembershipListRow) => MembershipListRow,
  ): void {
    // If no row has the key any more, for example after a reload, the same rows remain.
    this.rows.update(rows => rows.map(one => (keyOf(one) === keyOf(row) ? change(one) : one)));
  }
}
