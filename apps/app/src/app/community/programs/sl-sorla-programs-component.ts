/*
 * Shows two separate streams, one above the other: the programs added to the Sorla, each with a
 * button to remove it, and the active programs of the catalogue. Both managers come from the same
 * injected service, but each stream has its own control name. The rows link differently: an added
 * program by its `programContextHash` directly below the path, an available one by its
 * `contentHash` below an extra `program` segment. The routes tell the two pages apart by that
 * segment.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlDateSeparatorComponent } from '#ui/date-separator/sl-date-separator-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { injectProgramActions } from './inject-program-actions.ts';
import { SORLA_PROGRAMS } from './program-links.ts';
import { ProgramsMessages } from './programs-messages.ts';
import { PROGRAMS_CHANGED, ProgramsService, SORLA_PROGRAMS_CHANGED } from './programs-service.ts';
import { SlProgramItemComponent } from './sl-program-item-component.ts';

/** The programs that the Sorla uses, and those that it can add. */
@Component({
  selector: 'sl-sorla-programs',
  imports: [
    RouterLink,
    SlBtnComponent,
    SlDateSeparatorComponent,
    SlEmptyStateComponent,
    SlProgramItemComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
  ],
  template: `
    <section>
      <sl-date-separator class="title-separator" [text]="messages.MY_PROGRAMS" />
      <sl-stream-scroller
        rpcStream="streamProgramContexts"
        rpcControl="streamProgramContextsControl"
        [slStreamControl]="contextsName"
        [service]="contexts"
      >
        <ng-template let-program [slStreamItem]="contexts.streamProgramContexts">
          <div class="added">
            <a [routerLink]="[path, program.programContextHash]">
              <sl-program-item [content]="program" />
            </a>
            <sl-btn
              variant="text"
              [label]="messages.REMOVE + ' ' + program.title"
              [disabled]="actions.isRunning()"
              (pressed)="actions.removeFromSorla(program.programContextHash, program.title)"
            >
              {{ messages.REMOVE }}
            </sl-btn>
          </div>
        </ng-template>
        <sl-empty-state sl-stream-empty [title]="messages.NONE_ADDED" />
      </sl-stream-scroller>
    </section>
    <section>
      <sl-date-separator class="title-separator" [text]="messages.AVAILABLE" />
      <sl-stream-scroller
        rpcStream="streamPrograms"
        rpcControl="streamProgramsControl"
        [slStreamControl]="programsName"
        [service]="programs"
        [filter]="onlyActive"
      >
        <ng-template let-program [slStreamItem]="programs.streamPrograms">
          <a [routerLink]="[path, 'program', program.contentHash]">
            <sl-program-item [content]="program" />
          </a>
        </ng-template>
        <sl-empty-state sl-stream-empty [title]="messages.NONE_AVAILABLE" />
      </sl-stream-scroller>
    </section>
  `,
  styleUrl: './programs-page.css',
})
export class SlSorlaProgramsComponent {
  /**
   * Has to stay above `contexts` and `programs`. Class fields are initialised in the order of
   * their declaration, so those two would read from undefined if this one came later.
   */
  private readonly service = inject(ProgramsService);

  protected readonly messages = ProgramsMessages;
  protected readonly path = SORLA_PROGRAMS;
  protected readonly contextsName = SORLA_PROGRAMS_CHANGED;
  protected readonly programsName = PROGRAMS_CHANGED;
  protected readonly contexts = this.service.programContextStreamManager;
  protected readonly programs = this.service.programStreamManager;
  /**
   * Kept in a field so that the filter binding has the same reference at each check. Only the
   * lower list uses it; the upper list has no filter, so this flag doesn't limit which added
   * programs appear.
   */
  protected readonly onlyActive = { active: true };
  /**
   * One instance serves the whole list. While `isRunning()` is true, the remove buttons of all
   * rows are disabled, so a second removal can't be started from another row in the meantime.
   */
  protected readonly actions = injectProgramActions();
}
