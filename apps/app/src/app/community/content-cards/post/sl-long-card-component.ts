/*
 * Shows a whole post with its video, designed graphic or pictures above the text, and lets authors
 * delete their own pictures. A video takes precedence over a graphic, and a graphic over the
 * carousel. Carousel and lightbox share `pictures` and `activeImageIndex`, so the enlarged picture
 * is the one last seen and both follow a deletion. `deleteImageConfirm` asks first and then leaves
 * the change of the list and the call to `PostPicturesService`.
 */
import { Component, computed, inject, linkedSignal, untracked, viewChild } from '@angular/core';
import { isVideo } from '#domain/content/is-video.ts';
import { isBlank } from '#domain/content/is-blank.ts';
import type { LongCardView } from '#generated/content_view';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { SlPictureLightboxComponent } from '#ui/lightbox/sl-picture-lightbox-component.ts';
import { SlPictureCarouselComponent } from '#ui/picture-carousel/sl-picture-carousel-component.ts';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { LongCardBase } from '../components/long-card-base.ts';
import { SlLongCardBaseComponent } from '../components/sl-long-card-base-component.ts';
import { SlLongCardTextComponent } from '../components/sl-long-card-text-component.ts';
import { SlLogoAnchoredComponent } from '../parts/sl-logo-anchored-component.ts';
import { SlVideoPlayerComponent } from '../video/sl-video-player-component.ts';
import { PostPicturesService } from './post-pictures-service.ts';
import { SlPostDesignComponent } from './sl-post-design-component.ts';

/** The long card of a post or a video. */
@Component({
  selector: 'sl-long-card',
  imports: [
    SlBtnComponent,
    SlLogoAnchoredComponent,
    SlLongCardBaseComponent,
    SlLongCardTextComponent,
    SlPictureCarouselComponent,
    SlPictureLightboxComponent,
    SlPostDesignComponent,
    SlVideoPlayerComponent,
  ],
  template: `
    <sl-long-card-base [component]="this">
      @if (isVideo()) {
        <sl-video-player [video]="content()" [thumbnail]="content().image[0]" />
      } @else if (content().designedSvg) {
        <sl-post-design [content]="content()" />
      } @else if (pictures().length) {
        <sl-picture-carousel
          canEnlarge
          [pictures]="pictures()"
          [(activeIndex)]="activeImageIndex"
          (enlarge)="lightbox().open()"
        >
          <sl-logo-anchored
            [anchor]="content().logoAnchor"
            [customLogo]="content().customLogoImage"
          />
        </sl-picture-carousel>
      }
      <sl-long-card-text
        [content]="content()"
        [body]="content().fullBody"
        [contextHash]="contextHash()"
        [contentHash]="contentHash()"
      />
    </sl-long-card-base>
    <sl-picture-lightbox [pictures]="pictures()" [(activeIndex)]="activeImageIndex">
      @if (mayDeletePictures()) {
        <sl-btn variant="icon" icon="trash-o" (pressed)="deleteImageConfirm()">{{
          messages.DELETE_PICTURE
        }}</sl-btn>
      }
    </sl-picture-lightbox>
  `,
})
export class SlLongCardComponent extends LongCardBase<LongCardView> {
  private readonly askToDelete = injectAskToDelete();
  private readonly authInfo = inject(AuthInfoService);
  private readonly postPictures = inject(PostPicturesService);
  private readonly viewState = inject(ContentViewStateService);

  protected readonly messages = ContentCardsMessages;
  protected readonly lightbox = viewChild.required(SlPictureLightboxComponent);
  protected readonly isVideo = computed(() => isVideo(this.content()));
  /**
   * Writable, so that a deletion shows before the server answers. New content replaces the local
   * list.
   */
  protected readonly pictures = linkedSignal(() => this.content().image);
  /**
   * Starts at the position that another view left for this context, or else at 0. Only a change of
   * the context hash resets it, so a mere update of the content keeps the reader's place.
   */
  protected readonly activeImageIndex = linkedSignal({
    source: this.contextHash,
    // `untracked` keeps signals that are read while consuming the value from becoming
    // dependencies, which could reset the index in the middle of browsing.
    computation: hash =>
      untracked(() => this.viewState.consumeStateValue(hash, 'imageFocusIndex')) ?? 0,
  });
  /**
   * With one picture and a blank title and body, the author gets no button. A second picture or
   * some text is enough to allow it.
   */
  protected readonly mayDeletePictures = computed(() => {
    const { authorPersonView, title, fullBody } = this.content();
    const isOwn = authorPersonView?.personHash === this.authInfo.authPersonHash();
    // A post must not become empty.
    const isLast = this.pictures().length < 2 && isBlank(title) && isBlank(fullBody);
    return !!this.contextHash() && isOwn && !isLast;
  });

  /**
   * The index is limited to the list: index 3 with three pictures gives the last one, index 2. An
   * empty list gives index -1, hence no picture and no question.
   */
  protected async deleteImageConfirm(): Promise<void> {
    const { DELETE_PICTURE_QUESTION, DELETE } = this.messages;
    const { pictures } = this;
    // The question concerns the picture that is visible now, even if another one appears while it
    // is open.
    const picture = pictures()[Math.min(this.activeImageIndex(), pictures().length - 1)];
    if (!picture || !(await this.askToDelete(DELETE_PICTURE_QUESTION, DELETE))) return;
    // Contains the signal itself and not its value, because the service removes the picture from
    // it and puts it back after a failure.
    const post = { contentHash: this.contentHash(), contextHash: this.contextHash(), pictures };
    // The position is looked up after the answer, since the list may have changed meanwhile. If
    // the picture is gone, `indexOf` gives -1 and the service does nothing.
    await this.postPictures.deletePicture(post, pictures().indexOf(picture));
    // `deletePicture` handles a failed call itself and restores the picture, so the lightbox then
    // stays open.
    if (!pictures().length) this.lightbox().close();
  }
}
