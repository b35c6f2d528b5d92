/*
 * Lays out groups as cards in a grid and renders it row by row through virtual rows. After a
 * render the width of the container determines the number of columns, which feeds both the virtual
 * rows and `groupsIn`, so the two agree on which groups a row holds. The rows supply the gap above
 * and the rest below, in place of what isn't rendered. Requests from the cards go to the services
 * for changes and menus, while presses are passed on to the parent.
 */
import {
  Component,
  ElementRef,
  afterEveryRender,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import type { GroupRecord } from '#domain/group/group-record.ts';
import { SlVirtualRowDirective } from '#ui/list/sl-virtual-row-directive.ts';
import { injectVirtualRows } from '#ui/list/inject-virtual-rows.ts';
import { GroupChangesService } from '#app/shared/group-data/group-changes-service.ts';
import { GroupContextMenuService } from '../group-context-menu-service.ts';
import { GroupClickMode } from './group-click-mode.ts';
import { GroupPreviewComponent } from './group-preview-component.ts';

/** In pixels, with the gap. */
const NARROWEST_CARD = 272;

/** Groups as cards in as many columns as fit. Only the visible cards are rendered. */
@Component({
  selector: 'sl-group-list',
  imports: [GroupPreviewComponent, SlVirtualRowDirective],
  template: `
    <div #container role="list" [style.padding-bottom.px]="rows.rest()">
      @for (row of rows.items(); track row.key) {
        <div
          class="row"
          role="presentation"
          [slVirtualRow]="rows"
          [index]="row.index"
          [style.margin-top.px]="row.gap"
          [style.grid-template-columns]="'repeat(' + columns() + ', minmax(0, 1fr))'"
        >
          @for (group of groupsIn(row.index); track group.hash) {
            <sl-group-preview
              role="listitem"
              [group]="group"
              [clickMode]="clickMode()"
              [hasNewContent]="withNewContent().has(group.hash)"
              (click)="groupSelect.emit(group)"
              (requestToJoin)="changes.dispatchRequestToJoinGroup($event, noSuccessInterstitial())"
              (cancelRequestToJoin)="changes.dispatchCancelRequestToJoinGroup($event)"
              (leaveGroup)="menu.openLeaveDialog(group, noSuccessInterstitial())"
              (groupContextMenu)="menu.onGroupContextMenu($event)"
            />
          }
        </div>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      overflow-anchor: none;
    }
    /*
     * The margin of the first row replaces the omitted rows above it, so it must not collapse with
     * the list's margin.
     */
    [role='list'] {
      display: flow-root;
    }
    .row {
      display: grid;
      gap: 1rem;
      padding-bottom: 1rem;
    }
    /* A card that shows its whole text must not stretch its neighbours. */
    .row:has(.expanded) {
      align-items: start;
    }
  `,
})
export class GroupListComponent {
  protected readonly changes = inject(GroupChangesService);
  protected readonly menu = inject(GroupContextMenuService);

  /**
   * The order is the order of the cards. Each `hash` must be unique, as it identifies a card in
   * the template and an entry in the virtual rows.
   */
  readonly groups = input.required<readonly GroupRecord[]>();
  /** What the user searched for. When it changes, the list scrolls to its start. */
  readonly subject = input<string>();
  readonly clickMode = input<GroupClickMode>(GroupClickMode.GROUP);
  /** Shows no success dialog after joining or leaving. */
  readonly noSuccessInterstitial = input(false, { transform: booleanAttribute });
  readonly newContentNotifications = input<readonly { readonly groupHash?: string | undefined }[]>(
    [],
  );

  /**
   * Emitted for a click that reaches a card's element, whatever the `clickMode`, as the binding in
   * the template has no condition.
   */
  readonly groupSelect = output<GroupRecord>();

  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');
  /**
   * Starts with one column, because the width can't be measured before the first render.
   */
  protected readonly columns = signal(1);
  /**
   * A set, so that each rendered card finds its hash without searching the notifications again.
   */
  protected readonly withNewContent = computed(
    () => new Set(this.newContentNotifications().map(({ groupHash }) => groupHash)),
  );

  /**
   * The entries are single groups, not rows; `columns` tells how many of them share a row. The
   * size is an estimate in advance, since cards can differ in height, for example when one is
   * expanded.
   */
  protected readonly rows = injectVirtualRows({
    entries: computed(() => this.groups().map(item => ({ itemId: item.hash, item }))),
    columns: this.columns,
    subject: this.subject,
    estimatedSize: 300,
    bufferAmount: () => 2,
    // Passed as a function, because a required view child throws when it is read before the view
    // exists.
    container: () => this.container().nativeElement,
  });

  constructor() {
    // Measuring in the read phase keeps it apart from writes to the page. Setting the signal can
    // cause another render, but an unchanged number notifies nobody, so the cycle ends as soon as
    // the count is stable.
    afterEveryRender({
      read: () => {
        const { clientWidth } = this.container().nativeElement;
        // A width of 900 gives 900 / 272 = 3.3, so 3 columns. A width of 200 would give 0, and
        // then `groupsIn` would return no groups for a row; the lower limit of 1 prevents that.
        this.columns.set(Math.max(1, Math.floor(clientWidth / NARROWEST_CARD)));
      },
    });
  }

  /**
   * With 3 columns, row 2 starts at index 6 and holds the groups 6 to 8. The last row can be
   * shorter, and a row past the end is empty, because `slice` stops at the end of the list.
   */
  protected groupsIn(row: number): readonly GroupRecord[] {
    const first = row * this.columns();
    return this.groups().slice(first, first + this.columns());
  }
}
