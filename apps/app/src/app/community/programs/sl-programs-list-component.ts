/*
 * Renders a searchable stream of programs, each linking to its own page, and a button that leads
 * to creating one. The search field's event writes into the query signal, the filter object is
 * computed from that signal, and the scroller takes the filter as an input. The base path, the
 * creation path and the headline are inputs, so the same list can appear at several places with
 * different links.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { SlNavsearchComponent } from '#ui/search-field/sl-navsearch-component.ts';
import { programFormLink } from './program-links.ts';
import { ProgramsMessages } from './programs-messages.ts';
import { PROGRAMS_CHANGED, ProgramsService } from './programs-service.ts';
import { SlProgramItemComponent } from './sl-program-item-component.ts';

/** The catalogue of all programs. */
@Component({
  selector: 'sl-programs-list',
  imports: [
    RouterLink,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlIconComponent,
    SlNavsearchComponent,
    SlProgramItemComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
  ],
  template: `
    @if (headline(); as text) {
      <h2 class="header-md headline"><sl-icon iconName="challenge" />{{ text }}</h2>
    }
    <div class="row toolbar">
      <sl-navsearch [placeholder]="messages.SEARCH" [pause]="300" (onSearch)="query.set($event)" />
      <div class="page-actions">
        <sl-btn icon="sl-add" (pressed)="createProgram()">{{ messages.CREATE }}</sl-btn>
      </div>
    </div>
    <sl-stream-scroller
      rpcStream="streamPrograms"
      rpcControl="streamProgramsControl"
      [slStreamControl]="streamName"
      [service]="client"
      [filter]="filter()"
      [bufferAmount]="10"
      [loadThreshold]="10"
    >
      <ng-template let-program [slStreamItem]="client.streamPrograms">
        <a [routerLink]="[programsPath(), program.contentHash]">
          <sl-program-item [content]="program" />
        </a>
      </ng-template>
      <sl-empty-state sl-stream-empty [title]="messages.NO_PROGRAMS" />
    </sl-stream-scroller>
  `,
  styleUrl: './programs-page.css',
})
export class SlProgramsListComponent {
  private readonly router = inject(Router);

  // All three come from the route's data.
  /** The path before a program's hash. */
  readonly programsPath = input.required<string>();
  /** The path of the form's page. If undefined, the form opens above the list. */
  readonly createPath = input<string>();
  /** The headline of a page that doesn't belong to a module. */
  readonly headline = input<string>();

  protected readonly messages = ProgramsMessages;
  protected readonly streamName = PROGRAMS_CHANGED;
  /**
   * The template passes this object to the scroller together with method names as plain strings,
   * such as `streamPrograms`. Renaming a method there means changing the string as well as the
   * typed `slStreamItem` binding.
   */
  protected readonly client = inject(ProgramsService).programStreamManager;
  protected readonly query = signal('');
  /**
   * Being computed, this hands out the same object until the query changes. A literal built by a
   * method call in the template would be a new object at each check, and the scroller's input
   * would change each time.
   */
  protected readonly filter = computed(() => ({ query: this.query() }));

  protected createProgram(): void {
    const path = this.createPath();
    // An empty path counts as none, because the test is for truthiness. The promise of the
    // navigation is dropped on purpose with `void`: nothing here depends on its result.
    void this.router.navigate(path ? [path] : programFormLink());
  }
}
