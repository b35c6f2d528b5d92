import { DecimalPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import type { TeamLeaderboardItem } from '#generated/points';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { teamColors } from '../team-colors.ts';
import { LeaderboardMessages } from './leaderboard-messages.ts';

@Component({
  selector: 'sl-leaderboard-teams',
  imports: [DecimalPipe, SlIconComponent],
  template: `
    <ol>
      @for (team of cards(); track team.id) {
        <li [style.background]="team.fill" [style.color]="team.text">
          @if (team.picture) {
            <img class="picture" alt="" [src]="team.picture" />
          } @else {
            <span class="picture"><sl-icon iconName="sl-group-menu-o" /></span>
          }
          <b class="name lines lines-2">{{ team.name }}</b>
          <sl-icon iconName="star-o" />
          <b class="points">{{ team.points | number }}</b>
          <span class="visually-hidden">{{ messages.POINTS }}</span>
        </li>
      }
    </ol>
  `,
  styles: `
    ol {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 0.625rem;
      margin: 0;
      padding: 1.25rem;
    }
    li {
      position: relative;
      display: flex;
      align-items: center;
      gap: 0.375rem;
      padding: 1rem 1.5rem 1rem 1rem;
      border-radius: var(--sl-radius-large);
    }
    .picture {
      display: grid;
      flex: none;
      place-items: center;
      width: 3.25rem;
      height: 3.25rem;
      margin-right: 0.625rem;
      border-radius: 50%;
      background: var(--sl-bg-card);
      color: var(--sl-text);
      object-fit: cover;
    }
    .name {
      flex: 1;
      font: var(--sl-type-header-md);
      overflow-wrap: anywhere;
    }
    .points {
      font: var(--sl-type-header-lg);
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class LeaderboardTeamsComponent {
  readonly items = input.required<readonly TeamLeaderboardItem[]>();

  protected readonly messages = LeaderboardMessages;
  protected readonly cards = computed(() =>
    this.items().map((team, position) => ({
      ...team,
      ...teamColors(team.color, position),
      picture: getImageUrl(team.image, ['cardbanner', 'raw']),
    })),
  );
}
