import { Component, type ResourceRef, computed, inject, input } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { SlPlaceholderAvatarComponent } from '#ui/skeleton/sl-placeholder-shapes.ts';
import { SlPlaceholderCardComponent } from '#ui/skeleton/sl-placeholder-card-component.ts';
import type { TilesCardMessages } from '../tools-dashboard-messages.ts';
import type { ToolsTile } from './tools-tile.ts';
import { ToolsTilesComponent } from './tools-tiles-component.ts';
import type { ToolsTilesModalData } from './tools-tiles-modal-component.ts';

/** One row of a person's groups or stickers. "See all" opens the others. */
@Component({
  selector: 'sl-tools-tiles-card',
  imports: [
    SlBtnComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlPlaceholderAvatarComponent,
    SlPlaceholderCardComponent,
    ToolsTilesComponent,
  ],
  template: `
    <header>
      <h2>
        {{ texts().TITLE }}
        @if (tiles(); as tiles) {
          ({{ tiles.length }})
        }
      </h2>
      @if (tiles()?.length) {
        <sl-btn
          variant="outlined"
          size="small"
          [canGrow]="false"
          [loading]="calls.isRunning()"
          [label]="texts().SEE_ALL_LABEL + ': ' + texts().TITLE"
          (pressed)="seeAll()"
        >
          {{ texts().SEE_ALL_LABEL }}
        </sl-btn>
      }
    </header>
    <div>
      <sl-load-status [source]="source()" [failed]="texts().LOAD_ERROR">
        <sl-placeholder-card padding="small">
          @for (place of [1, 2, 3]; track place) {
            <sl-placeholder-avatar />
          }
        </sl-placeholder-card>
      </sl-load-status>
      @if (tiles(); as tiles) {
        @if (tiles.length) {
          <sl-tools-tiles oneRow [tiles]="tiles" />
        } @else {
          <sl-empty-state
            [title]="texts().EMPTY_STATE_TITLE"
            [subtitle]="texts().EMPTY_STATE_SUBTITLE"
          />
        }
      }
    </div>
  `,
  styleUrl: './card.css',
  styles: `
    div {
      padding: 0 1.25rem 1.25rem;
    }
    sl-placeholder-avatar {
      margin-right: 1.5rem;
    }
    @media (width < 960px) {
      div {
        padding: 0 1rem 1rem;
      }
    }
  `,
})
export class ToolsTilesCardComponent {
  private readonly overlays = inject(ModalOverlayService);

  readonly source = input.required<ResourceRef<readonly ToolsTile[] | undefined>>();
  readonly texts = input.required<TilesCardMessages>();

  protected readonly calls = injectCallRunner();
  protected readonly tiles = computed(() =>
    this.source().hasValue() ? this.source().value() : undefined,
  );

  protected async seeAll(): Promise<void> {
    const data: ToolsTilesModalData = { title: this.texts().TITLE, tiles: this.tiles()! };
    const open = async () => {
      const { ToolsTilesModalComponent } = await import('./tools-tiles-modal-component.ts');
      this.overlays.open(ToolsTilesModalComponent, { data });
    };
    await this.calls.run(open, { failed: this.texts().LOAD_ERROR, onlyReads: true });
  }
}
