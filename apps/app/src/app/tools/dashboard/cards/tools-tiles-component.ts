import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  booleanAttribute,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import type { ToolsTile } from './tools-tile.ts';

/** Pictures with names. A tile with a page of its own links to it. */
@Component({
  selector: 'sl-tools-tiles',
  imports: [NgTemplateOutlet, RouterLink],
  template: `
    @for (tile of shown(); track $index) {
      @if (tile.link) {
        <a [routerLink]="tile.link" [attr.data-hint]="tile.name">
          <ng-container *ngTemplateOutlet="content; context: { $implicit: tile }" />
        </a>
      } @else {
        <span [attr.data-hint]="tile.name">
          <ng-container *ngTemplateOutlet="content; context: { $implicit: tile }" />
        </span>
      }
    }
    <ng-template #content let-tile>
      <i [class.cover]="tile.link">
        @if (tile.image) {
          <img alt="" loading="lazy" [src]="tile.image" />
        }
      </i>
      <span class="lines lines-2">{{ tile.name }}</span>
    </ng-template>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(5.5rem, 1fr));
      gap: 1rem 0.375rem;
      font: var(--sl-type-body-sm);
    }
    /* The other rows have no height until it is known how many tiles fit into the first one. */
    :host(.one-row) {
      grid-template-rows: auto;
      grid-auto-rows: 0;
      row-gap: 0;
      overflow: hidden;
    }
    :host > * {
      display: grid;
      align-content: start;
      justify-items: center;
      gap: 0.375rem;
      overflow: hidden;
      color: var(--sl-text);
      text-align: center;
      outline-offset: -2px;
    }
    i {
      width: 4rem;
      height: 4rem;
    }
    .cover {
      width: 100%;
      border-radius: var(--sl-radius-large);
      overflow: hidden;
      background: var(--sl-bg-sunken);
    }
    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: contain;
    }
    .cover img {
      object-fit: cover;
    }
    @media (width < 960px) {
      :host {
        font: var(--sl-type-body-xs);
      }
    }
  `,
  host: { '[class.one-row]': 'oneRow()' },
})
export class ToolsTilesComponent {
  readonly tiles = input.required<readonly ToolsTile[]>();
  readonly oneRow = input(false, { transform: booleanAttribute });

  private readonly columnCount = signal(Infinity);
  /**
   * Tiles that don't fit are removed, because their links could still be reached with the keyboard.
   */
  protected readonly shown = computed(() =>
    this.oneRow() ? this.tiles().slice(0, this.columnCount()) : this.tiles(),
  );

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const resizes = new ResizeObserver(() =>
        this.columnCount.set(getComputedStyle(element).gridTemplateColumns.split(' ').length),
      );
      resizes.observe(element);
      destroyRef.onDestroy(() => resizes.disconnect());
    });
  }
}
