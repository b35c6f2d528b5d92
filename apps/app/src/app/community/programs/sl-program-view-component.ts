/*
 * Shows one program with its content and offers actions according to who is looking and from
 * where. The hash from the route feeds both a resource with the program's details and the filter
 * for the stream of its content. Whether the user can edit or add the program is computed from
 * permissions, the context and those details. Changes go through the service, which restarts the
 * named streams, and the details are tied to two of the same names. Dialogs come before the
 * destructive steps, and a dismissed dialog ends the method without a call.
 */
import { CdkMenuItem, CdkMenuTrigger } from '@angular/cdk/menu';
import { Component, computed, inject, input, resource } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { mayAddProgram } from '#domain/program/may-add-program.ts';
import { Permission } from '#domain/role/permission.ts';
import type { StreamProgramContentInfo_StreamItem } from '#generated/program';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { type DateTimeOffset, fromOffsetMilliseconds } from '#ui/date/date-time-offset.ts';
import { SlRemoveProgramConfirmDialogComponent } from '#ui/dialog/sl-remove-program-confirm-dialog-component.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlMenuDirective } from '#ui/menu/sl-menu-directive.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { CONTENT_KINDS } from '#app/community/content/content-kind.ts';
import { ContentBuilderService } from '#app/community/content/content-builder-service.ts';
import { onFeedsUpdate } from '#app/community/content/on-feeds-update.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectProgramActions } from './inject-program-actions.ts';
import { ProgramHeroComponent } from './program-hero-component.ts';
import { programFormLink, programSorlasLink } from './program-links.ts';
import { ProgramsMessages as messages } from './programs-messages.ts';
import { PROGRAMS_CHANGED, PROGRAM_CONTENT_CHANGED, ProgramsService } from './programs-service.ts';
import { SlMoveProgramContentDialogComponent } from './sl-move-program-content-dialog-component.ts';
import { SlProgramContentItemComponent } from './sl-program-content-item-component.ts';

type Item = StreamProgramContentInfo_StreamItem;

/**
 * A program with its content. Super administrators can edit both, and others can add it to their
 * Sorla.
 */
@Component({
  selector: 'sl-program-view',
  imports: [
    CdkMenuItem,
    CdkMenuTrigger,
    ProgramHeroComponent,
    RouterLink,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlIconComponent,
    SlLoadStatusComponent,
    SlMenuDirective,
    SlProgramContentItemComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
  ],
  templateUrl: './sl-program-view-component.html',
  styleUrls: ['./programs-page.css', './sl-program-view-component.css'],
})
export class SlProgramViewComponent {
  private readonly askToDelete = injectAskToDelete();
  private readonly builder = inject(ContentBuilderService);
  private readonly calls = injectCallRunner();
  private readonly host = inject(OverlayHost);
  private readonly metadata = inject(ContentMetadataService);
  private readonly permissions = inject(PermissionsService);
  private readonly programs = inject(ProgramsService);
  private readonly router = inject(Router);
  private readonly sorla = inject(SorlaFacade);
  private readonly viewState = inject(ContentViewStateService);

  readonly programHash = input.required<string>();
  /** Set by the route's data. */
  readonly backPath = input.required<string>();
  /** True if it was opened from the Sorla's programs, where it can't be edited. */
  readonly sorlaContext = input(false);

  protected readonly messages = messages;
  protected readonly contentName = PROGRAM_CONTENT_CHANGED;
  protected readonly client = this.programs.programStreamManager;
  protected readonly actions = injectProgramActions();
  protected readonly editLink = programFormLink;
  protected readonly sorlasLink = programSorlasLink;
  /**
   * Only the hash is tracked: a resource runs its loader untracked, so a later change of canEdit
   * alone does not load again. The loader runs after construction, which is why it can use canEdit
   * although that field is declared further down.
   */
  protected readonly details = resource({
    params: this.programHash,
    loader: ({ params }) => this.programs.getDetails(params, this.canEdit()),
  });
  /**
   * Undefined while loading and after a failure, because reading the value of a failed resource
   * throws.
   */
  protected readonly program = computed(() =>
    this.details.hasValue() ? this.details.value().programInfo : undefined,
  );
  protected readonly filter = computed(() => ({ programHash: this.programHash() }));

  /**
   * A super administrator who comes from the Sorla's programs sees the page without editing, and
   * the Sorlas are then not counted either.
   */
  protected readonly canEdit = computed(
    () => !this.sorlaContext() && this.permissions.hasPermission(Permission.SUPERADMIN),
  );
  /**
   * Until the program has loaded, the defaults make it inactive, so adding is not offered too
   * early.
   */
  protected readonly canAdd = computed(() => {
    const { active = false, permittedRoleType = [] } = this.program() ?? {};
    return active && mayAddProgram(this.permissions.actor, permittedRoleType);
  });
  /**
   * The kinds of content that can be created from this page. Those without a menu entry, with a
   * route of their own or reported as unavailable are dropped, and a kind without an availability
   * check counts as available. The list is built once, during construction, and needs the Sorla's
   * facade, so that field has to stay above this one.
   */
  protected readonly kinds = inject(CONTENT_KINDS)().flatMap(({ addMenu, typeString }) =>
    addMenu && !addMenu.route && (addMenu.isAvailable?.(this.sorla) ?? true)
      ? [{ ...addMenu, typeString }]
      : [],
  );

  constructor() {
    // The details depend on both names, since a change to the program or to its content can alter
    // what is shown.
    refreshOn([PROGRAMS_CHANGED, PROGRAM_CONTENT_CHANGED], this.details);
    // The composer reloads all feeds after saving, so this page reloads as well.
    const streams = inject(StreamManager);
    onFeedsUpdate(() => void streams.restartStreams(PROGRAM_CONTENT_CHANGED));
  }

  /**
   * Adds the program to the Sorla. Afterwards, opens the list of the Sorla's programs if the user
   * came from there.
   */
  protected async add(title: string): Promise<void> {
    const isAdded = await this.actions.addToSorla(this.programHash(), title);
    // If the program was not added, the user stays on the page. The same holds when it was opened
    // outside the Sorla's programs.
    if (isAdded && this.sorlaContext()) await this.router.navigate([this.backPath()]);
  }

  /**
   * Passes the program's hash along with the type, so the new item is created for this program.
   */
  protected create(typeString: string): void {
    void this.router.navigate(this.builder.createRoute(typeString, this.programHash()), {
      queryParamsHandling: 'preserve',
    });
  }

  protected async confirmDeleteProgram(title: string, sorlaCount: number): Promise<void> {
    // The dialog gets the title as the text to match. With a count of 0 the warning is left out,
    // because spreading 0 adds no properties.
    const { closed } = this.host.openDialog<boolean>(SlRemoveProgramConfirmDialogComponent, {
      data: {
        matchString: title,
        titleLocaleValue: messages.PROGRAM,
        ...(sorlaCount && { warning: messages.DELETE_WARNING(sorlaCount) }),
      },
    });
    // The default covers a dialog that closes without a result. Without it, firstValueFrom would
    // reject with an error about an empty sequence.
    if (!(await firstValueFrom(closed, { defaultValue: false }))) return;
    // Leaves the page only after the deletion has succeeded. If it fails, the program stays open
    // and the failure message appears.
    await this.calls.run(
      async () => {
        await this.programs.delete(this.programHash());
        await this.router.navigate([this.backPath()]);
      },
      { succeeded: messages.DELETED(title), failed: messages.DELETE_FAILED, retry: false },
    );
  }

  /**
   * The opposite conversion takes place in moveContent: the bigint from the stream becomes a
   * number for the picker here, and a bigint again when it is saved.
   */
  protected async move(item: Item): Promise<void> {
    const data = fromOffsetMilliseconds(Number(item.positionOffset), item.positionRelative);
    const { closed } = this.host.openDialog<DateTimeOffset | false>(
      SlMoveProgramContentDialogComponent,
      { data },
    );
    const position = await firstValueFrom(closed, { defaultValue: false as const });
    // A chosen position is an object, so an offset of 0, the start of day 1, still passes this
    // check. Only cancelling ends here.
    if (!position) return;
    await this.calls.run(() => this.programs.moveContent(this.programHash(), item, position), {
      failed: messages.MOVE_FAILED,
    });
  }

  /**
   * The program is passed as the context, so the editor knows where the item belongs.
   */
  protected edit({ typeString, contentHash }: Item): void {
    const hash = this.programHash();
    void this.builder.navEdit(typeString, contentHash, { type: 'program', hash });
  }

  protected async remove({ contentHash }: Item): Promise<void> {
    // This takes the item out of the program by its own hash and, unlike deleting the program,
    // asks only a simple question.
    if (!(await this.askToDelete(messages.REMOVE_CONTENT_QUESTION, messages.REMOVE))) return;
    await this.calls.run(() => this.programs.removeContent(this.programHash(), contentHash), {
      failed: messages.REMOVE_CONTENT_FAILED,
    });
  }

  protected async open({ contentHash }: Item): Promise<void> {
    await this.calls.run(
      async () => {
        // The stream gives the hash of the content, but the viewer opens items by their context
        // hash, so it has to be looked up first. An error in either step gives the same message.
        const { contentContextHash } = await this.metadata.getContentMetadata({ contentHash });
        await this.viewState.openContent(contentContextHash);
      },
      { failed: messages.OPEN_FAILED, onlyReads: true },
    );
  }
}
