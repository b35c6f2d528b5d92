import {
  Component,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { Router } from '@angular/router';
import type { GroupRecord } from '#domain/group/group-record.ts';
import { groupViewRoute } from '#domain/group/groups-route.ts';
import { ImageUrlsPipe } from '#ui/asset/image-urls-pipe.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlClippedHtmlComponent } from '#ui/clipped-html/sl-clipped-html-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlImageComponent } from '#ui/image/sl-image-component.ts';
import { menuPosition } from '#app/core/loading/menu-position.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { navigateToGroupView } from '#app/shared/group-data/navigate-to-group-view.ts';
import { GroupCardMessages } from '../groups-messages.ts';
import { GroupClickMode } from './group-click-mode.ts';
import { GroupJoinButtonComponent } from './group-join-button-component.ts';

export interface GroupMenuRequest {
  readonly group: GroupRecord;
  readonly x: number;
  readonly y: number;
}

/** The card of a group. The whole card can be pressed, except for its buttons. */
@Component({
  selector: 'sl-group-preview',
  imports: [
    GroupJoinButtonComponent,
    ImageUrlsPipe,
    SlBtnComponent,
    SlClippedHtmlComponent,
    SlIconComponent,
    SlImageComponent,
  ],
  templateUrl: './group-preview-component.html',
  styleUrl: './group-preview-component.css',
  host: {
    '[class.new-content]': 'hasNewContent()',
    '[class.expanded]': 'isExpanded()',
    '(contextmenu)': 'onContextMenu($event)',
  },
})
export class GroupPreviewComponent {
  private readonly groups = inject(GroupsFacade);
  private readonly router = inject(Router);

  readonly group = input.required<GroupRecord>();
  readonly hasNewContent = input(false, { transform: booleanAttribute });
  readonly clickMode = input<GroupClickMode>(GroupClickMode.GROUP);

  readonly requestToJoin = output<GroupRecord>();
  readonly cancelRequestToJoin = output<GroupRecord>();
  readonly leaveGroup = output();
  readonly groupContextMenu = output<GroupMenuRequest>();

  protected readonly messages = GroupCardMessages;
  protected readonly modes = GroupClickMode;
  protected readonly href = computed(() => `/${groupViewRoute(this.group().hash).join('/')}`);
  protected readonly banner = computed(
    () => this.group().bannerObject?.image ?? this.group().banner,
  );
  protected readonly parentGroup = computed(() =>
    this.groups.getGroup(this.group().parentGroupHash),
  );
  protected readonly canJoin = computed(() => !!this.groups.findRankAfterJoin(this.group()));
  protected readonly isExpanded = linkedSignal({
    source: computed(() => this.group().description),
    computation: () => false,
  });

  protected open(event: MouseEvent): void {
    // With these keys, the browser opens the link in a new tab.
    if (event.ctrlKey || event.metaKey || event.shiftKey) return;
    event.preventDefault();
    void navigateToGroupView(this.router, this.group().hash);
  }

  protected onContextMenu(event: MouseEvent): void {
    event.preventDefault();
    this.groupContextMenu.emit({ group: this.group(), ...menuPosition(event) });
  }
}
