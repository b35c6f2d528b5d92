/*
 * Renders the points rewards list inside a component of its own, without inputs, state or styles.
 */
import { Component } from '@angular/core';
import { PointsMenuComponent } from '#app/school/points/components/points-menu-component.ts';

@Component({
  selector: 'sl-tools-rewards',
  imports: [PointsMenuComponent],
  template: '<sl-points-rewards-list />',
})
export class ToolsRewardsComponent {}
