import { Component, computed, inject, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { MediaService } from '#ui/media';
import { CommentHandlerService } from '#app/community/content';
import {
  DEFAULT_PUBLISH_INFO,
  type PublishInfo,
  type PublishInfoEditComponent,
} from '../publish-info.ts';
import { SlContentPublishControlsComponent } from './sl-content-publish-controls-component.ts';

/** Edits the `PublishInfo` of content in the Sorla's feed or in a group's. */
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

  /** What the user has not touched: the placement that the page started from. */
  private readonly given = signal(DEFAULT_PUBLISH_INFO);
  protected readonly edits = signal<Partial<PublishInfo>>({});
  protected readonly info = computed(() => ({ ...this.given(), ...this.edits() }));

  readonly publishInfoChange$ = new Subject<PublishInfo>();

  /** Hosts hand every change back. That must not make it look like the starting value. */
  setPublishInfo(info: Partial<PublishInfo>): void {
    const entries = Object.entries(info);
    const pick = (isEdited: boolean) =>
      Object.fromEntries(entries.filter(([key]) => key in this.edits() === isEdited));
    this.given.update(given => ({ ...given, ...pick(false) }));
    this.edits.update(edits => ({ ...edits, ...pick(true) }));
  }

  getPublishInfo(): PublishInfo {
    return this.info();
  }

  getPartialPublishInfo(): Partial<PublishInfo> {
    const given = this.given();
    return Object.fromEntries(
      Object.entries(this.edits()).filter(
        ([key, value]) => JSON.stringify(value) !== JSON.stringify(given[key as keyof PublishInfo]),
      ),
    );
  }

  protected edit(change: Partial<PublishInfo>): void {
    this.edits.update(edits => ({ ...edits, ...change }));
    this.publishInfoChange$.next(this.info());
  }
}
