import { Component, computed, signal } from '@angular/core';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlExpansionPanelComponent } from '#ui/expansion-panel/sl-expansion-panel-component.ts';
import { SlMobileCardComponent } from '#ui/mobile-card/sl-mobile-card-component.ts';
import { type PageEvent, pageOf } from '#ui/paginator/page-of.ts';
import { SlPaginatorComponent } from '#ui/paginator/sl-paginator-component.ts';
import {
  SlPlaceholderAvatarComponent,
  SlPlaceholderButtonComponent,
  SlPlaceholderHeaderComponent,
  SlPlaceholderTextComponent,
} from '#ui/skeleton/sl-placeholder-shapes.ts';
import { SlPlaceholderCardComponent } from '#ui/skeleton/sl-placeholder-card-component.ts';
import { SlSortHeaderComponent, type Sort } from '#ui/sort/sl-sort-header-component.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';

@Component({
  selector: 'sl-kit-lists',
  imports: [
    SlEmptyStateComponent,
    SlExpansionPanelComponent,
    SlMobileCardComponent,
    SlPaginatorComponent,
    SlPlaceholderAvatarComponent,
    SlPlaceholderButtonComponent,
    SlPlaceholderCardComponent,
    SlPlaceholderHeaderComponent,
    SlPlaceholderTextComponent,
    SlSortHeaderComponent,
    SlSpinnerComponent,
  ],
  template: `
    <sl-empty-state
      title="No hall passes found"
      subtitle="Try changing your search or filtering and try again."
      actionButtonLabel="Clear filters"
    />
    <sl-placeholder-card>
      <sl-placeholder-avatar size="small" />
      <sl-placeholder-header size="xsmall" />
      <br />
      <sl-placeholder-text [lines]="3" />
      <sl-placeholder-button />
    </sl-placeholder-card>
    <div><sl-spinner /> <sl-spinner color="primary" [diameter]="20" [thickness]="2" /></div>
    <sl-mobile-card title="Noor Al-Sayed" subtitle="Student Leader">ID number 19964</sl-mobile-card>
    <details slExpansionPanel="More settings">What is not needed at first</details>
    <table>
      <thead>
        <tr>
          <th slSortHeader="number" [(sort)]="sort">Number</th>
          <th slSortHeader="square" [(sort)]="sort">Square</th>
        </tr>
      </thead>
      <tbody>
        @for (row of shown(); track row) {
          <tr>
            <td>{{ row }}</td>
            <td>{{ row * row }}</td>
          </tr>
        }
      </tbody>
    </table>
    <sl-paginator [length]="rows().length" [pageSizeOptions]="[3, 6]" (page)="page.set($event)" />
  `,
  styleUrl: './kit-section.css',
})
export class KitListsComponent {
  protected readonly sort = signal<Sort | undefined>(undefined);
  protected readonly page = signal<PageEvent>({ pageIndex: 0, pageSize: 3 });
  protected readonly rows = computed(() => {
    const rows = Array.from({ length: 20 }, (_, index) => index + 1);
    return this.sort()?.direction === 'desc' ? rows.reverse() : rows;
  });
  protected readonly shown = computed(() => pageOf(this.rows(), this.page()));
}
