import { DecimalPipe } from '@angular/common';
import { Component, ElementRef, computed, inject, input } from '@angular/core';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import type { PersonLeaderboardItem } from '#generated/points';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlVirtualRowDirective } from '#ui/list/sl-virtual-row-directive.ts';
import { injectVirtualRows } from '#ui/list/inject-virtual-rows.ts';
import { SlPersonMinimalComponent } from '#ui/person/sl-person-minimal-component.ts';
import { LeaderboardMessages } from './leaderboard-messages.ts';

const ROW_HEIGHT = 53;

/**
 * The ranking of people. It renders only the visible rows, since it may contain the whole school.
 */
@Component({
  selector: 'sl-leaderboard-people',
  imports: [
    DecimalPipe,
    SlAvatarComponent,
    SlIconComponent,
    SlPersonMinimalComponent,
    SlVirtualRowDirective,
  ],
  template: `
    @for (row of rows.items(); track row.key) {
      @let item = items()[row.index]!;
      <div
        role="listitem"
        [slVirtualRow]="rows"
        [index]="row.index"
        [class.top]="row.index < 3"
        [class.self-row]="row.key === auth.authPersonHash()"
        [style.margin-top.px]="row.gap"
        [attr.aria-posinset]="row.index + 1"
        [attr.aria-setsize]="items().length"
      >
        <span class="rank"><sl-icon iconName="leaderboard" /></span>
        @if (item.person; as person) {
          <sl-avatar
            [src]="person.profileImageUrl"
            [name]="person.displayName"
            [color]="person.badgeIconColor"
            [personHash]="person.personHash"
          />
          <span class="who">
            <sl-person-minimal [person]="person" />
            <span class="teams">{{ item.teamNames.join(', ') }}</span>
          </span>
        }
        <sl-icon class="star" iconName="star-o" />
        <b>{{ item.points | number }}</b>
        <span class="visually-hidden">{{ messages.POINTS }}</span>
      </div>
    }
  `,
  styleUrl: './leaderboard-people-component.css',
  host: { role: 'list', '[style.padding-bottom.px]': 'rows.rest()' },
})
export class LeaderboardPeopleComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly auth = inject(AuthInfoService);

  readonly items = input<readonly PersonLeaderboardItem[]>([]);

  protected readonly messages = LeaderboardMessages;
  protected readonly rows = injectVirtualRows({
    entries: computed(() =>
      this.items().map((item, index) => ({ item, itemId: item.person?.personHash ?? `${index}` })),
    ),
    estimatedSize: ROW_HEIGHT,
    bufferAmount: () => 4,
    container: () => this.host,
  });
}
