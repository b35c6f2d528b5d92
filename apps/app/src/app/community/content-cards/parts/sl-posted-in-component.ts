/*
 * Renders a link to the group that `groupHash` names, with a label in front of the group's name.
 * `group` decides whether there is anything to show, and both the link and the host's `hidden`
 * attribute follow it. A plain click navigates inside the app, while the real `href` keeps the
 * browser's own link functions working.
 */
import { Component, computed, inject, input } from '@angular/core';
import { groupViewRoute } from '#domain/group/groups-route.ts';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';

/** Links to the group in which the content was posted. Hidden on that group's own pages. */
@Component({
  selector: 'sl-posted-in',
  template: `
    @if (group(); as group) {
      <a class="press-area" [href]="href()" (click)="groupLinkClick($event)"
        >{{ label() }}{{ group.name }}</a
      >
    }
  `,
  styles: `
    :host(:not([hidden])) {
      display: block;
    }
    a {
      font: var(--sl-type-label-sm);
      color: var(--sl-card-link, var(--sl-text-link));
      overflow-wrap: anywhere;
    }
    a:not(:hover) {
      text-decoration: none;
    }
  `,
  host: { '[hidden]': '!group()' },
})
export class SlPostedInComponent {
  private readonly groups = inject(GroupsFacade);
  private readonly viewState = inject(ContentViewStateService);

  readonly groupHash = input<string | undefined>('');
  readonly label = input<string>(ContentCardsMessages.POSTED_IN);

  protected readonly group = computed(() =>
    this.groupHash() === this.groups.currentGroupHash()
      ? undefined
      : this.groups.getGroup(this.groupHash()),
  );
  protected readonly href = computed(() => `/${groupViewRoute(this.groupHash()!).join('/')}`);

  protected groupLinkClick(event: MouseEvent): void {
    // Keeps the click from also reaching handlers on the elements around the link.
    event.stopPropagation();
    // With Ctrl or Cmd held, the browser handles the link itself and opens it in a new tab.
    if (event.ctrlKey || event.metaKey) return;
    event.preventDefault();
    void this.viewState.openGroup(this.groupHash()!);
  }
}
