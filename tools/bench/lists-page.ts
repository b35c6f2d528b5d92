// A page that only the bench opens: a live list of 100,000 entries, or with ?report a report of 500 rows.
import { Component, input, provideBrowserGlobalErrorListeners, signal } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import type { ListSource } from '#ui/list/list-source.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlVirtualFeedComponent } from '#ui/list/sl-virtual-feed-component.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { createReportTable } from '#ui/report/create-report-table.ts';
import { SlScrollTargetDirective } from '#ui/scroll-target/sl-scroll-target-directive.ts';
import { createSelection } from '#ui/selection/create-selection.ts';

interface Post {
  readonly number: number;
  readonly text: string;
}

@Component({
  selector: 'sl-bench-post',
  template: '<b>{{ post().number }}</b> {{ post().text }} {{ countDrawing() }}',
  styles: ':host { display: block; padding: 12px; }',
})
class BenchPostComponent {
  static drawn = 0;
  readonly post = input.required<Post>();

  protected countDrawing(): string {
    BenchPostComponent.drawn++;
    return '';
  }
}

@Component({
  selector: 'sl-app',
  imports: [
    BenchPostComponent,
    SlReportTableComponent,
    SlScrollTargetDirective,
    SlStreamItemDirective,
    SlVirtualFeedComponent,
  ],
  template: `
    <main slScrollTarget>
      @if (isReport) {
        <sl-report-table [dataSourceService]="table" [actionService]="selection" />
      } @else {
        <sl-virtual-feed [source]="posts">
          <ng-template [slStreamItem]="posts" let-post>
            <sl-bench-post [post]="post" />
          </ng-template>
        </sl-virtual-feed>
      }
    </main>
  `,
  styles: 'main { height: 100vh; overflow: auto; }',
})
class BenchComponent {
  protected readonly isReport = location.search === '?report';

  private readonly entries = signal(
    Array.from({ length: 100_000 }, (_, number) => ({
      itemId: `${number}`,
      item: { number, text: 'word '.repeat(5 + ((number * 7919) % 60)) },
    })),
  );
  protected readonly posts: ListSource<Post> = {
    entries: this.entries,
    isFrontLoading: signal(false),
    frontExhausted: signal(true),
    error: signal(undefined),
    seekFront: () => undefined,
    restart: () => undefined,
  };

  protected readonly table = createReportTable<Post>({
    idOf: ({ number }) => number,
    limit: 500,
    fetch: async () => {
      await new Promise(resolve => Object.assign(globalThis, { openReport: resolve }));
      return {
        items: this.entries()
          .slice(0, 500)
          .map(({ item }) => item),
      };
    },
    columns: () =>
      Array.from({ length: 10 }, (_, index) => ({
        key: `${index}`,
        header: `Column ${index}`,
        accessorFn: ({ text }) => text.slice(0, 10 * index),
        sort: true,
      })),
  });
  protected readonly selection = createSelection(this.table.rows, ({ number }) => number);

  constructor() {
    Object.assign(globalThis, { countRowsDrawnForOneChange: () => this.changeOne() });
  }

  private async changeOne(): Promise<number> {
    BenchPostComponent.drawn = 0;
    const { item, itemId } = this.entries()[2]!;
    const changed = { itemId, item: { ...item, text: item.text.replace('word', 'test') } };
    this.entries.update(entries => entries.with(2, changed));
    await new Promise(resolve => setTimeout(resolve, 100));
    return BenchPostComponent.drawn;
  }
}

void bootstrapApplication(BenchComponent, {
  providers: [provideBrowserGlobalErrorListeners(), provideRouter([])],
});
