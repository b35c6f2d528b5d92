/*
 * Backs a page that searches people across Sorlas and archives them. The typed query becomes a
 * stream filter, which goes with the gRPC client to the list in the template. Rows carry only the
 * hash of a Sorla, so the names are fetched once at the start and looked up per row. Archiving
 * goes through a confirmation and then a call runner that reports the outcome.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { unlessRefused } from '#ui/failure/failure-reason.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import {
  SlStreamItemDirective,
  SlTableStreamHeaderDirective,
} from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { SlPersonMinimalComponent } from '#ui/person/sl-person-minimal-component.ts';
import { SlNavsearchComponent } from '#ui/search-field/sl-navsearch-component.ts';
import { PeopleManagerService } from '#app/admin/people/people-manager-service.ts';
import { personFormLink } from '#app/admin/people/people-route.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { AllPeopleService } from './all-people-service.ts';
import { lastLoginFormat, roleInitial } from './person-row-texts.ts';
import { SuperAdminPeopleMessages as messages } from './super-admin-people-messages.ts';

/** Finds people of any Sorla, to edit or archive them. */
@Component({
  selector: 'sl-super-admin-people',
  imports: [
    RouterLink,
    SlAvatarComponent,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlNavsearchComponent,
    SlPersonMinimalComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
    SlTableStreamHeaderDirective,
  ],
  templateUrl: './super-admin-people-component.html',
  styleUrl: './super-admin-people-component.css',
})
export class SuperAdminPeopleComponent {
  private readonly askToArchive = injectAskToDelete();
  private readonly people = inject(PeopleManagerService);
  private readonly sorlaFacade = inject(SorlaFacade);

  protected readonly messages = messages;
  protected readonly client = inject(AllPeopleService).client;
  /**
   * Runs the archive call and shows its success or failure text.
   */
  protected readonly archiving = injectCallRunner();
  protected readonly formLink = personFormLink;
  protected readonly roleInitial = roleInitial;
  protected readonly lastLoginFormat = lastLoginFormat;

  protected readonly query = signal('');
  /**
   * A computed signal hands out the same filter object until the query changes, so unrelated
   * updates don't look like a new search.
   */
  protected readonly streamFilter = computed(() => ({ query: this.query() }));
  /**
   * Indexed by hash, so that each row needs one lookup instead of a scan of all Sorlas.
   */
  private readonly sorlaNames = computed(
    () => new Map(this.sorlaFacade.allSorlas().map(({ hash, name }) => [hash, name])),
  );

  constructor() {
    this.sorlaFacade.fetchAllSorlas();
  }

  /**
   * Shows '--' for an unknown hash, and also for rows that arrive before the Sorlas have loaded.
   */
  protected getSorlaNameByHash(hash: string): string {
    return this.sorlaNames().get(hash) ?? messages.UNKNOWN;
  }

  protected async archivePerson(personHash: string): Promise<void> {
    // Declining the question ends here, before any call is made.
    if (!(await this.askToArchive(messages.ARCHIVE_QUESTION, messages.ARCHIVE))) return;
    await this.archiving.run(() => this.people.archivePerson(personHash), {
      succeeded: messages.ARCHIVED,
      failed: unlessRefused(messages.ARCHIVE_FAILED),
    });
  }
}
