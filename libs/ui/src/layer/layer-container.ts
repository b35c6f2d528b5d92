import { CdkDialogContainer } from '@angular/cdk/dialog';
import { CdkPortalOutlet } from '@angular/cdk/portal';
import { Component, ViewEncapsulation } from '@angular/core';

/** Holds the focus inside a layer. Its styles reach the panes and backdrops around it. */
@Component({
  selector: 'sl-layer',
  imports: [CdkPortalOutlet],
  template: '<ng-template cdkPortalOutlet />',
  styleUrl: './layer-container.css',
  encapsulation: ViewEncapsulation.None,
})
export class LayerContainer extends CdkDialogContainer {}
