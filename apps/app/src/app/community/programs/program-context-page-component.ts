/*
 * Shows one program of the Sorla, streams its content below and offers to remove it. The hash from
 * the route drives everything: it is the parameter of the `program` resource, the filter of the
 * content stream and the target of the removal. The button, the hero and the stream appear only
 * once the program has a value, so the stream isn't drawn while the first load is pending or after
 * it has failed.
 */
import { Component, computed, inject, input, resource } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import { injectProgramActions } from './inject-program-actions.ts';
import { ProgramHeroComponent } from './program-hero-component.ts';
import { SORLA_PROGRAMS } from './program-links.ts';
import { ProgramsMessages } from './programs-messages.ts';
import { PROGRAMS_CHANGED, PROGRAM_CONTENT_CHANGED, ProgramsService } from './programs-service.ts';
import { SlProgramContentItemComponent } from './sl-program-content-item-component.ts';

/** A program of the Sorla, with the dates on which its content is published here. */
@Component({
  selector: 'sl-program-context-page',
  imports: [
    ProgramHeroComponent,
    RouterLink,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlIconComponent,
    SlLoadStatusComponent,
    SlProgramContentItemComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
  ],
  template: `
    <div class="row">
      <a class="back" [routerLink]="path">
        <sl-icon iconName="back" />{{ messages.BACK }} {{ messages.TO_PROGRAMS }}
      </a>
      @if (program.hasValue()) {
        <sl-btn
          variant="destructive"
          [loading]="actions.isRunning()"
          (pressed)="confirmRemoveProgram(program.value().title)"
          >{{ messages.REMOVE_PROGRAM }}</sl-btn
        >
      }
    </div>
    <sl-load-status [source]="program" [failed]="messages.LOAD_FAILED" />
    @if (program.hasValue()) {
      <sl-program-hero [program]="program.value()" />
      <sl-stream-scroller
        rpcStream="streamProgramContextContent"
        rpcControl="streamProgramContextContentControl"
        [slStreamControl]="contentName"
        [service]="client"
        [filter]="filter()"
      >
        <ng-template let-item [slStreamItem]="client.streamProgramContextContent">
          <sl-program-content-item [item]="item" (opened)="onStreamItemClick(item.contextHash)" />
        </ng-template>
        <sl-empty-state sl-stream-empty [title]="messages.NO_CONTENT" />
      </sl-stream-scroller>
    }
  `,
  styleUrl: './programs-page.css',
})
export class ProgramContextPageComponent {
  private readonly programs = inject(ProgramsService);
  private readonly router = inject(Router);
  private readonly viewState = inject(ContentViewStateService);

  /** Set by the route. */
  readonly programInstanceHash = input.required<string>();

  protected readonly messages = ProgramsMessages;
  protected readonly path = SORLA_PROGRAMS;
  protected readonly contentName = PROGRAM_CONTENT_CHANGED;
  /**
   * The template uses this client twice: the scroller gets it along with the names of its calls,
   * and the item template refers to the stream method itself.
   */
  protected readonly client = this.programs.programContextStreamManager;
  protected readonly actions = injectProgramActions();
  /**
   * The input signal itself serves as the parameter, so the loader runs again if the router keeps
   * this component and only changes the hash.
   */
  protected readonly program = resource({
    params: this.programInstanceHash,
    loader: ({ params }) => this.programs.getInstanceInfo(params),
  });
  /**
   * Being computed, the filter stays the same object until the hash changes, so other updates of
   * the page don't hand the scroller a new one.
   */
  protected readonly filter = computed(() => ({ programContextHash: this.programInstanceHash() }));

  constructor() {
    // Fields are initialized before the constructor body, so `program` already exists when it is
    // tied to the change signal.
    refreshOn(PROGRAMS_CHANGED, this.program);
  }

  protected onStreamItemClick(contextHash: string): void {
    // An item with an empty context hash has nothing to open, so a press on it does nothing.
    if (contextHash) void this.viewState.openContent(contextHash);
  }

  protected async confirmRemoveProgram(title: string): Promise<void> {
    // The title is used only in the dialog and the messages; the hash from the route decides what
    // is removed. The template passes the title from the loaded program, so this can't be called
    // from the button before loading has finished.
    const isRemoved = await this.actions.removeFromSorla(this.programInstanceHash(), title);
    // Leaves for the list only after a removal, since this page's program is then gone from the
    // Sorla. After a cancelled dialog the user stays here.
    if (isRemoved) await this.router.navigate([SORLA_PROGRAMS]);
  }
}
