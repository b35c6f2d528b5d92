import { Component, computed, inject, resource } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { revealGradually } from '#ui/list/reveal-gradually.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import {
  type DisplayedPerson,
  SlPersonMinimalComponent,
} from '#ui/person/sl-person-minimal-component.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { saveExport } from '#wire/export/save-export.ts';
import { PeopleFacade } from '#app/shared/people-data/people-facade.ts';
import { ViewMembersMessages } from './membership-list-messages.ts';
import { MembershipListService } from './membership-list-service.ts';

export interface ViewMembershipListMembersData {
  readonly membershipListId?: number;
  /** The hashes of the people to show instead of a list's members. */
  readonly members?: readonly string[];
}

/**
 * Shows the people on a list. It opens in a modal overlay with data, or in the outlet "o" with the
 * route parameter "id".
 */
@Component({
  selector: 'sl-view-membership-list-members',
  imports: [
    SlBtnComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SlPersonMinimalComponent,
  ],
  template: `
    <sl-overlay-primary
      size="auto"
      [overlayTitle]="messages.TITLE"
      [isLoading]="members.isLoading()"
    >
      @if (canExport && listId()) {
        <sl-btn
          variant="text"
          size="small"
          icon="sl-export"
          [loading]="exporting.isRunning()"
          (pressed)="exportMembershipList()"
        >
          {{ messages.EXPORT }}
        </sl-btn>
      }
      @if (members.error()) {
        <sl-load-status [source]="members" [failed]="messages.LOAD_ERROR" />
      } @else if (shownMembers().length) {
        <ul>
          @for (member of shownMembers(); track $index) {
            <li><sl-person-minimal [person]="member" /></li>
          }
        </ul>
      } @else {
        <sl-empty-state [title]="messages.EMPTY" />
      }
    </sl-overlay-primary>
  `,
  styles: `
    sl-btn {
      display: block;
      width: fit-content;
      margin: 0 0 0.75rem auto;
    }
    ul {
      margin: 0;
      padding: 0;
    }
    li {
      display: flex;
      align-items: center;
      height: 3rem;
      border-top: 1px solid var(--sl-border);
      content-visibility: auto;
    }
  `,
})
export class ViewMembershipListMembersComponent {
  private readonly lists = inject(MembershipListService);
  private readonly people = inject(PeopleFacade);
  private readonly data = inject<ViewMembershipListMembersData | null>(MODAL_OVERLAY_DATA, {
    optional: true,
  });
  private readonly params = toSignal(inject(ActivatedRoute).paramMap, { requireSync: true });

  protected readonly messages = ViewMembersMessages;
  protected readonly listId = computed(() =>
    this.data?.members ? 0 : (this.data?.membershipListId ?? Number(this.params().get('id'))) || 0,
  );
  protected readonly members = resource({
    params: this.listId,
    loader: ({ params: listId }): Promise<readonly DisplayedPerson[]> =>
      this.data?.members
        ? this.people.getPeopleDetails(this.data.members)
        : this.lists.getMembersOfList(listId),
  });
  protected readonly shownMembers = revealGradually(
    computed(() => (this.members.hasValue() ? this.members.value() : [])),
    16,
  );
  protected readonly canExport = !inject(AppRuntimeService).isNativeApp();
  protected readonly exporting = injectCallRunner();

  protected async exportMembershipList(): Promise<void> {
    await this.exporting.run(
      () => saveExport(this.lists.downloadStickerMembershipList(this.listId()), 'members.csv'),
      { failed: ViewMembersMessages.EXPORT_ERROR },
    );
  }
}
