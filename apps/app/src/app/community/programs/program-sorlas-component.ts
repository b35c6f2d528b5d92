/*
 * Lists the Sorlas that use one program, in a small overlay. The hash from the route drives a
 * resource, which asks the service for the list and loads again when the hash changes. The status
 * element receives the same resource, while the list itself is rendered only once there is a
 * value, so an empty result shows the empty state and a failed load does not.
 */
import { Component, inject, input, resource } from '@angular/core';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { ProgramsMessages } from './programs-messages.ts';
import { ProgramsService } from './programs-service.ts';

/** The Sorlas that use a program. */
@Component({
  selector: 'sl-program-sorlas',
  imports: [SlEmptyStateComponent, SlLoadStatusComponent, SlOverlayPrimaryComponent],
  template: `
    <sl-overlay-primary size="small" [overlayTitle]="messages.CARRIERS">
      <sl-load-status [source]="sorlas" [failed]="messages.CARRIERS_FAILED" />
      @if (sorlas.hasValue()) {
        <ul>
          @for (sorla of sorlas.value(); track sorla.sorlaHash) {
            <li><img alt="" [src]="sorla.sorlaLogo || defaultLogo" />{{ sorla.sorlaName }}</li>
          } @empty {
            <sl-empty-state [title]="messages.NO_CARRIERS" />
          }
        </ul>
      }
    </sl-overlay-primary>
  `,
  styles: `
    ul {
      margin: 0;
      padding: 0;
      list-style: none;
    }
    li {
      display: flex;
      align-items: center;
      gap: 0.75rem;
      min-height: 3.5rem;
      overflow-wrap: anywhere;
    }
    img {
      flex: none;
      width: 2.5rem;
      height: 2.5rem;
      border-radius: var(--sl-radius-medium);
      object-fit: cover;
    }
  `,
})
export class ProgramSorlasComponent {
  private readonly programs = inject(ProgramsService);

  /** Set by the route. */
  readonly hash = input.required<string>();

  protected readonly messages = ProgramsMessages;
  /**
   * Stands in for a Sorla whose logo is an empty string.
   */
  protected readonly defaultLogo = 'sorla-icon.svg';
  /**
   * The template checks hasValue() before it reads value(), because reading the value of a failed
   * resource throws.
   */
  protected readonly sorlas = resource({
    params: this.hash,
    loader: ({ params }) => this.programs.getSorlas(params),
  });
}
