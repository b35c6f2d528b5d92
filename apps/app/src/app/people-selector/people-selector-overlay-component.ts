/*
 * Shows the people selector as a full-size overlay, titled from the route's data, and ties closing
 * the overlay to closing the selector.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { SlOverlayPrimaryComponent } from '#ui/overlay';
import type { OverlayContent } from '../shell/overlay/index.ts';
import type { PeopleSelectorPageData } from './people-selector-page-data.ts';
import { PeopleSelectorService } from './people-selector-service.ts';

@Component({
  selector: 'sl-people-selector',
  imports: [SlOverlayPrimaryComponent],
  template: `<sl-overlay-primary size="full" [overlayTitle]="pageData.title ?? ''" />`,
})
export class PeopleSelectorOverlayComponent implements OverlayContent {
  private readonly selector = inject(PeopleSelectorService);
  /**
   * Taken once from the snapshot, so later route data doesn't reach the title.
   */
  protected readonly pageData = inject(ActivatedRoute).snapshot.data[
    'pageData'
  ] as PeopleSelectorPageData;

  async onOverlayClose(): Promise<boolean> {
    // Awaited so that true is given only after the selector has closed.
    await this.selector.close();
    return true;
  }
}
