/*
 * Shows a poll on its own page by reusing the short card with two more settings. Both come from
 * the viewer's rights: managers of polls get the votes, and managers as well as owners of the
 * poll's group get the results without the usual conditions. As these are computed signals, the
 * card follows when permissions or group data change.
 */
import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { isOwner } from '#domain/group/group-record.ts';
import { Permission } from '#domain/role/permission.ts';
import type { LongPollCardView } from '#generated/content_view';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { LongCardBase } from '../components/long-card-base.ts';
import { SlPollShortCardComponent } from '../components/sl-poll-short-card-component.ts';

@Component({
  selector: 'sl-poll-long-card',
  imports: [SlPollShortCardComponent],
  template: `
    <sl-poll-short-card
      [content]="content()"
      [context]="contextHash()"
      [showVotes]="managesPolls()"
      [showResultsAlways]="showsResults()"
    />
  `,
  styleUrl: '../parts/single-card.css',
})
export class SlPollLongCardComponent extends LongCardBase<LongPollCardView> {
  private readonly groups = inject(GroupsFacade);
  private readonly permissions = inject(PermissionsService);

  /** Shows the poll as a member without special permissions sees it. */
  readonly ignorePermissions = input(false, { transform: booleanAttribute });

  protected readonly managesPolls = computed(() =>
    this.permissions.hasPermission(Permission.SORLA_POLLS_MANAGE),
  );
  /**
   * `ignorePermissions` outranks both rights, so even a manager gets false while it is set.
   * Otherwise one of the two rights is enough.
   */
  protected readonly showsResults = computed(
    () =>
      !this.ignorePermissions() &&
      (this.managesPolls() || isOwner(this.groups.getGroup(this.content().ownerGroupHash))),
  );
}
