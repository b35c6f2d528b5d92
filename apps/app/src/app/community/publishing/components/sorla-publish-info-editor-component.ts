/*
 * Keeps publish settings in two layers: the values given at first, and a partial object of edits
 * laid over them. The controls show the merged result; a change from them is stored in the edits
 * and then announced through a subject. Callers can read the merged settings or only the fields
 * that really differ from the given ones.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { CommentHandlerService } from '#app/community/content/comment-handler-service.ts';
import {
  DEFAULT_PUBLISH_INFO,
  type PublishInfo,
  type PublishInfoEditComponent,
} from '../publish-info.ts';
import { SlContentPublishControlsComponent } from './sl-content-publish-controls-component.ts';

/** Edits the `PublishInfo` of content in the Sorla's feed or in a group's feed. */
@Component({
  selector: 'sl-sorla-publish-info-editor',
  imports: [SlContentPublishControlsComponent],
  template: `
    <sl-content-publish-controls
      [stackInputs]="media.isMobileView()"
      [publishDate]="info().publishDate"
      [unpublishDate]="info().unpublishDate"
      [pinned]="!!info().endPinDate"
      [endPinDate]="info().endPinDate"
      [readonlyPinDays]="!('endPinDate' in edits())"
      [commentingRoles]="info().commentRoleTypes ?? comments.getDefaultCommentableRoles()"
      (publishDateChange)="edit({ publishDate: $event })"
      (unpublishDateChange)="edit({ unpublishDate: $event })"
      (endPinDateChange)="edit({ endPinDate: $event })"
      (commentingRolesChange)="edit({ commentRoleTypes: $event })"
    />
  `,
})
export class SorlaPublishInfoEditorComponent implements PublishInfoEditComponent {
  protected readonly comments = inject(CommentHandlerService);
  protected readonly media = inject(MediaService);

  /** The initial settings, from which the user's changes are determined. */
  private readonly given = signal(DEFAULT_PUBLISH_INFO);
  /**
   * The presence of a key counts, not just its value. Once `endPinDate` is in here, even as null,
   * the controls offer the choice of days instead of the remaining time.
   */
  protected readonly edits = signal<Partial<PublishInfo>>({});
  protected readonly info = computed(() => ({ ...this.given(), ...this.edits() }));

  private isStarted = false;

  readonly publishInfoChange$ = new Subject<PublishInfo>();

  /**
   * The first call sets the initial values. Later differences from them are changes that the caller
   * has kept.
   */
  setPublishInfo(info: Partial<PublishInfo>): void {
    if (this.isStarted) {
      // A field that was edited before is taken even if it equals the initial value, since the
      // older edit would otherwise win. Example: `unpublishDate` starts as null and was edited to
      // a date; passing null now has to replace that date.
      const edits = Object.entries(info).filter(
        ([key, value]) => key in this.edits() || this.isChange(key, value),
      );
      this.edits.update(before => ({ ...before, ...Object.fromEntries(edits) }));
    } else {
      this.given.set({ ...DEFAULT_PUBLISH_INFO, ...info });
      this.isStarted = true;
    }
  }

  getPublishInfo(): PublishInfo {
    return this.info();
  }

  /**
   * Leaves out edits that lead back to the initial value. Pinning unpinned content and then
   * removing the pin leaves `endPinDate: null` in the edits, but nothing in this result.
   */
  getPartialPublishInfo(): Partial<PublishInfo> {
    const edits = Object.entries(this.edits());
    return Object.fromEntries(edits.filter(([key, value]) => this.isChange(key, value)));
  }

  protected edit(change: Partial<PublishInfo>): void {
    this.edits.update(edits => ({ ...edits, ...change }));
    // Has to follow the update, so that subscribers receive settings that include this change.
    this.publishInfoChange$.next(this.info());
  }

  private isChange(key: string, value: unknown): boolean {
    return !isDeepEqual(value, this.given()[key as keyof PublishInfo]);
  }
}
