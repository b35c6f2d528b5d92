import { DecimalPipe } from '@angular/common';
import {
  Component,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  resource,
  signal,
} from '@angular/core';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectShownPerson } from '#app/session/shown-person.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { POINTS_CHANGED, PointsManagerService } from '../points-manager-service.ts';
import { LeaderboardTimeFilter, LeaderboardType } from '../leaderboard/leaderboard-filters.ts';
import { LeaderboardMessages as messages } from '../leaderboard/leaderboard-messages.ts';
import { LeaderboardPeopleComponent } from '../leaderboard/leaderboard-people-component.ts';
import { LeaderboardTeamsComponent } from '../leaderboard/leaderboard-teams-component.ts';

const TYPES = [
  { value: LeaderboardType.TEAMS, label: messages.TEAMS, setting: 'PBIS_TEAM_POINTS' },
  { value: LeaderboardType.USERS, label: messages.USERS, setting: 'PBIS_INDIVIDUAL_POINTS' },
] as const;

/** The ranking of teams or people in the school, for the month or the year. */
@Component({
  selector: 'sl-points-leaderboard',
  imports: [
    DecimalPipe,
    FormSelectComponent,
    LeaderboardPeopleComponent,
    LeaderboardTeamsComponent,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
  ],
  templateUrl: './points-leaderboard-component.html',
  styleUrl: './points-leaderboard-component.css',
  host: { '[class.inline]': 'isInlineVersion()', '[class.profile-view]': 'isProfileView' },
})
export class PointsLeaderboardComponent {
  protected readonly sorla = inject(SorlaFacade);
  protected readonly points = inject(PointsManagerService);

  /** Removes the margins, for use in a page that has its own. */
  readonly isInlineVersion = input(false, { transform: booleanAttribute });

  protected readonly messages = messages;
  protected readonly isProfileView = injectShownPerson().isProfile;
  protected readonly canDownloadExport = !inject(AppRuntimeService).isNativeApp();
  protected readonly exports = injectCallRunner();

  protected readonly periodSelectOptions = [
    { value: LeaderboardTimeFilter.MONTHLY, label: messages.MONTHLY },
    { value: LeaderboardTimeFilter.YEARLY, label: messages.YEARLY },
  ];
  protected readonly typeSelectOptions = computed(() =>
    TYPES.filter(({ setting }) => this.sorla.getSetting(setting)),
  );
  protected readonly leaderboardTimeFilter = signal<LeaderboardTimeFilter>(
    LeaderboardTimeFilter.MONTHLY,
  );
  protected readonly leaderboardTab = linkedSignal({
    source: this.typeSelectOptions,
    computation: (options, previous?: { value: unknown }): LeaderboardType | undefined =>
      (options.find(({ value }) => value === previous?.value) ?? options.at(-1))?.value,
  });

  // Both rankings load together, so that the user can switch between them at once.
  private readonly period = computed(() => this.leaderboardTab() && this.leaderboardTimeFilter());
  protected readonly teams = resource({
    params: this.period,
    loader: ({ params }) => this.points.getTeamLeaderboard(params),
  });
  protected readonly users = resource({
    params: this.period,
    loader: ({ params }) => this.points.getUserLeaderboard(params),
  });
  protected readonly showsTeams = computed(() => this.leaderboardTab() === LeaderboardType.TEAMS);
  protected readonly shown = computed(() => (this.showsTeams() ? this.teams : this.users));
  protected readonly board = computed(() => {
    const shown = this.shown();
    return shown.error() ? undefined : shown.value();
  });

  constructor() {
    refreshOn(POINTS_CHANGED, this.teams, this.users);
  }

  protected launchExport(): void {
    const type = this.leaderboardTab() ?? LeaderboardType.USERS;
    const period = this.leaderboardTimeFilter();
    void this.exports.run(() => this.points.exportLeaderboard(type, period), {
      failed: messages.EXPORT_ERROR,
    });
  }
}
