/*
 * Presents one moderated item and turns presses on it into actions. The view is derived from the
 * `content` input through computed values, so a new item updates status, time, byline and pictures
 * together. A press on the body is passed to the parent as an output, while the menu and the
 * picture review go through shared services.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { format } from 'date-fns';
import { ContentType } from '#domain/content/content-type.ts';
import { ModerationStatus } from '#domain/moderation/moderation-status.ts';
import type { ImageInfo } from '#generated/common';
import type { DetailedModerationResult } from '#generated/moderation';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlClippedHtmlComponent } from '#ui/clipped-html/sl-clipped-html-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import { SlEllipsisComponent } from '#app/community/content/components/sl-ellipsis-component.ts';
import { ModerationMessages } from '../moderation-messages.ts';
import { ModerationHistoryComponent } from './moderation-history-component.ts';
import { lookOf } from './moderation-status-looks.ts';

/**
 * A reported or flagged item with its history. It has a menu even for comments, which can't be
 * opened separately.
 */
@Component({
  selector: 'sl-detailed-moderation-item',
  imports: [
    ModerationHistoryComponent,
    SlBtnComponent,
    SlClippedHtmlComponent,
    SlEllipsisComponent,
    SlTagComponent,
  ],
  templateUrl: './sl-detailed-moderation-item-component.html',
  styleUrl: './sl-detailed-moderation-item-component.css',
  host: { role: 'article', '(click)': 'openByPress($event)' },
})
export class SlDetailedModerationItemComponent {
  private readonly events = inject(ContentEvents);
  private readonly media = inject(MediaService);
  private readonly reports = inject(ContentReportService);

  readonly content = input.required<DetailedModerationResult>();
  readonly showSorla = input(false);
  readonly openContent = output();
  readonly openImages = output<number>();

  protected readonly messages = ModerationMessages;
  protected readonly look = computed(() => lookOf(this.content().status));
  protected readonly isReported = computed(
    () => this.content().status === ModerationStatus.REPORTED,
  );
  /**
   * The phone format leaves out the weekday and the year and shortens the month.
   */
  protected readonly dateFormat = computed(() =>
    this.media.isPhone() ? 'MMM d, h:mm aaa' : 'EEEE, MMMM d, y, h:mm aaa',
  );
  protected readonly time = computed(() =>
    format(Number(this.content().timestamp), this.dateFormat()),
  );
  /**
   * An unknown content type is worded as a post. Otherwise the first letter stays and the rest is
   * lowered, so a type spelled LIVE_EVENT would read "Live event".
   */
  protected readonly byline = computed(() => {
    const { contentType, contentAuthorFirstName, contentAuthorLastName } = this.content();
    const type = contentType in ContentType ? contentType : ContentType.POST;
    const name = type[0]! + type.slice(1).toLowerCase().replaceAll('_', ' ');
    return `${name}${ModerationMessages.POSTED_BY}${contentAuthorFirstName} ${contentAuthorLastName}`;
  });
  /** Contains one finding for each picture, even if it was checked several times. */
  protected readonly flaggedPictures = computed(() => {
    const findings = this.content().contentHistory.flatMap(({ details }) => details);
    // Keeps a finding only at the first position of its file: for the files a, a, b the positions
    // 0 and 2 remain. Findings without a file concern text and are dropped.
    return findings.filter(
      ({ fileurl }, index) =>
        fileurl && findings.findIndex(one => one.fileurl === fileurl) === index,
    );
  });

  protected openByPress({ target }: MouseEvent): void {
    // `closest` also finds the link or button around a pressed icon, so that such a press doesn't
    // open the item as well.
    const isTaken = (target as Element).closest('a, button');
    // Selecting text with the mouse also ends with a click.
    if (!isTaken && getSelection()?.type !== 'Range') this.openContent.emit();
  }

  protected openMenu({ currentTarget }: Event): void {
    // `currentTarget` is the element with the listener, not the inner part that was pressed, so
    // the menu lines up with the lower left corner of the whole button.
    const { left: x, bottom: y } = (currentTarget as Element).getBoundingClientRect();
    const { contentContextHash } = this.content();
    // The item is recorded before the event goes out, so listeners to the menu event run when the
    // record is already there.
    this.reports.recordModerationItem(this.content());
    this.events.emitContextMenuOpen({ contentContextHash, contentHash: '', x, y });
  }

  protected reviewPictures(): void {
    // Images and details come from the same array, so the same position in both refers to the same
    // picture.
    const moderationDetails = this.flaggedPictures();
    const images = moderationDetails.map(({ fileurl }) => imageAt(fileurl));
    void this.reports.openImageList({ images, moderationDetails });
  }
}

/**
 * Only the path is passed in, so width and height are filled with 0. The constant may stand below
 * the class because it is called only after the module has been evaluated.
 */
const imageAt = (path: string): ImageInfo => ({
  $typeName: 'common.ImageInfo',
  size: { raw: { $typeName: 'common.ImageSize', path, width: 0, height: 0 } },
});
