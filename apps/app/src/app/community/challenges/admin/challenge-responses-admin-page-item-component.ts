/*
 * Shows one response as a row with its author, text, date, counts, photo and, if wanted, the
 * approval controls. The texts and the picture derive from the `responseItem` input, so a new item
 * updates the row without further calls. A press on the row is only reported through `opened`, and
 * the parent decides where it leads. The photo download runs in the row itself: the row displays a
 * preview, but fetches the raw image and reports a failure as an alert.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { format } from 'date-fns';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import type { ChallengeResponseListItem } from '#generated/challenge';
import { getImagePath, getImageUrl } from '#ui/asset/image-url.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { SlChallengeApprovalControlsComponent } from '#app/community/challenge-data/components/sl-challenge-approval-controls-component.ts';
import { ContentContextMenuDirective } from '#app/community/content/components/content-context-menu-directive.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FileDownloader } from '#app/shared/file-upload/file-downloader.ts';
import { ChallengesMessages } from '../challenges-messages.ts';

/** A row of the responses to a challenge. */
@Component({
  selector: 'sl-challenge-responses-admin-page-item',
  imports: [
    ContentContextMenuDirective,
    DecimalPipe,
    SafeHtmlDirective,
    SlAvatarComponent,
    SlBtnComponent,
    SlChallengeApprovalControlsComponent,
    SlIconComponent,
    SlTagComponent,
  ],
  template: `
    <article [slContentContextMenu]="responseItem().contextHash">
      <button type="button" class="response" (click)="opened.emit()">
        <sl-avatar
          [src]="responseItem().authorPersonView?.profileImageUrl"
          [name]="responseItem().authorPersonView?.displayName"
          [color]="responseItem().authorPersonView?.badgeIconColor"
        />
        <span class="text">
          <strong>{{ responseItem().authorPersonView?.displayName }}</strong>
          <span [slSafeHtml]="responseItem().body"></span>
        </span>
      </button>
      <span>{{ date() }}</span>
      <span class="counts">
        <span><sl-icon iconName="like-active" />{{ responseItem().likeCount | number }}</span>
        <span><sl-icon iconName="comment-active" />{{ responseItem().commentCount | number }}</span>
      </span>
      <span class="photo">
        @if (photoUrl(); as url) {
          <img alt="" loading="lazy" [src]="url" />
          <sl-btn variant="icon" icon="download-o" (pressed)="downloadChallengePhoto()">{{
            messages.DOWNLOAD
          }}</sl-btn>
        }
      </span>
      @if (!hideApprovalButtons()) {
        <span class="decision">
          @if (responseItem().approved === 'PENDING') {
            <sl-tag color="yellow">{{ messages.STATES.PENDING }}</sl-tag>
          }
          <sl-challenge-approval-controls
            size="small"
            [currentState]="responseItem().approved"
            [contextHash]="responseItem().contextHash"
          />
        </span>
      }
    </article>
  `,
  styleUrl: './challenge-responses-admin-page-item-component.css',
})
export class ChallengeResponsesAdminPageItemComponent {
  private readonly alerts = inject(SystemAlertSnackBarService);
  private readonly downloader = inject(FileDownloader);

  /**
   * Has no value until the parent has bound it. It can be read in computed values, the template
   * and handlers, but not while the class is being constructed.
   */
  readonly responseItem = input.required<ChallengeResponseListItem>();
  /**
   * Removes the whole decision column, including the tag for pending responses.
   */
  readonly hideApprovalButtons = input(false);
  /**
   * Carries no value, because the parent's template already knows the context hash of the item.
   */
  readonly opened = output();

  protected readonly messages = ChallengesMessages;
  protected readonly photoUrl = computed(() =>
    getImageUrl(this.responseItem().featuredImage, ['preview', 'cardbanner']),
  );
  /**
   * A missing `publishDate` leaves the cell empty instead of being converted. The pattern doesn't
   * pad the day, so the third of a month appears as `3` and not as `03`.
   */
  protected readonly date = computed(() => {
    const { publishDate } = this.responseItem();
    return publishDate ? format(fromDateTime(publishDate), 'MMM d, yyyy') : '';
  });

  protected async downloadChallengePhoto(): Promise<void> {
    // The same path is given to the download and to `statusOf`, so that the status read afterwards
    // belongs to this photo.
    const path = getImagePath(this.responseItem().featuredImage, 'raw');
    await this.downloader.downloadFromUrl(path, path);
    // The outcome is read from the downloader's status, which can be judged only after the await
    // above.
    if (this.downloader.statusOf(path)?.error) this.alerts.error(this.messages.DOWNLOAD_FAILED);
  }
}
