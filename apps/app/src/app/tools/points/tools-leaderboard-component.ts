/*
 * Wraps the inline version of the shared leaderboard, so that a route can load it as a page.
 */
import { Component } from '@angular/core';
import { PointsLeaderboardComponent } from '#app/school/points/components/points-leaderboard-component.ts';

@Component({
  selector: 'sl-tools-leaderboard',
  imports: [PointsLeaderboardComponent],
  template: '<sl-points-leaderboard isInlineVersion />',
})
export class ToolsLeaderboardComponent {}
