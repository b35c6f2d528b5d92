import { Component, ElementRef, inject, viewChild } from '@angular/core';
import { ViewIdRoute } from '#domain/student-id/view-id-route.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { printElement } from '#ui/print/print-element.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectCardSide } from '../inject-card-side.ts';
import { CrisisResourceMessages } from './crisis-resource-messages.ts';
import { SuicidePreventionHotlineBodyComponent } from './suicide-prevention-hotline-body-component.ts';

/** The back of an ID. */
@Component({
  selector: 'sl-suicide-prevention-hotline-overlay',
  imports: [SlBtnComponent, SlOverlayPrimaryComponent, SuicidePreventionHotlineBodyComponent],
  template: `
    <sl-overlay-primary size="card" [overlayTitle]="messages.MODAL_TITLE">
      <ng-template #secondaryButton>
        @if (sorla.getModuleEnabled('studentIdEnabled')) {
          <sl-btn
            icon="sl-flip"
            [variant]="isMobileView() ? 'icon-secondary' : 'text'"
            (pressed)="side.flip()"
          >
            {{ messages.LABEL_FLIP }}
          </sl-btn>
        }
      </ng-template>
      <sl-suicide-prevention-hotline-body #body />
      @if (side.showPrint()) {
        <ng-template #overlayFooter>
          <sl-btn icon="sl-print" (pressed)="print()">{{ messages.LABEL_PRINT }}</sl-btn>
        </ng-template>
      }
    </sl-overlay-primary>
  `,
  styles: `
    sl-overlay-primary {
      --card-title-size: 1.125rem;
    }
    @media (width >= 60em) {
      sl-overlay-primary {
        --card-width: 41.75rem;
        --card-height: fit-content;
      }
    }
  `,
})
export class SuicidePreventionHotlineOverlayComponent {
  private readonly body = viewChild.required<unknown, ElementRef<HTMLElement>>('body', {
    read: ElementRef,
  });

  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly messages = CrisisResourceMessages;
  protected readonly side = injectCardSide(ViewIdRoute.ROOT);
  protected readonly sorla = inject(SorlaFacade);

  protected print(): Promise<void> {
    return printElement(this.body().nativeElement);
  }
}
