/*
 * Places the points selector, a redeem button, the rewards list and the leaderboard below one
 * another in a single centred column. The selector is controlled from here: it receives the points
 * signal and its click event writes the new value back. Redeeming runs through the injected
 * service and does not use that chosen value.
 */
import { Component, inject, signal } from '@angular/core';
import { RedeemPointsModalService } from '#app/school/points';
import {
  PointsLeaderboardComponent,
  PointsMenuComponent,
  PointsSelectorComponent,
} from '#app/school/points/components';
import { SlBtnComponent } from '#ui/button';

/** The pieces of points that other features embed, with the local platform's data. */
@Component({
  selector: 'sl-kit-points',
  imports: [
    PointsLeaderboardComponent,
    PointsMenuComponent,
    PointsSelectorComponent,
    SlBtnComponent,
  ],
  template: `
    <sl-points-selector
      title="Points"
      [selectedPoints]="points()"
      (pointsClick)="points.set($event)"
    />
    <sl-btn variant="outlined" (pressed)="redeem.openPeopleSelector()">Redeem points</sl-btn>
    <sl-points-rewards-list />
    <sl-points-leaderboard isInlineVersion />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 60rem);
      justify-content: center;
      gap: 1rem;
      padding: 1rem;
    }
  `,
})
export default class KitPointsComponent {
  protected readonly redeem = inject(RedeemPointsModalService);
  /**
   * Held only in this component, so the choice starts again at 0 whenever the component is
   * created.
   */
  protected readonly points = signal(0);
}
