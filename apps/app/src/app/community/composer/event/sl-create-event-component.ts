/*
 * Backs the form for an event. The entries live in the injected ComposerDraft, and the methods
 * patch it where one choice has to change several fields together. Only the ticket price has a
 * second home, a signal with the text of its field, because what is typed differs from the number
 * that is stored. Both have to be updated together.
 */
import { Component, Injector, afterNextRender, computed, inject, signal } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { EventCategory, getEventCategoryPrettyString } from '#domain/event/event-category.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { Banner_Category } from '#generated/banner';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlExpansionPanelComponent } from '#ui/expansion-panel/sl-expansion-panel-component.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { SlTextareaComponent } from '#ui/rich-text/sl-textarea-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';
import { SlBodyInputComponent } from '#app/community/body-input/components/sl-body-input-component.ts';
import { PointsManagerService } from '#app/school/points/points-manager-service.ts';
import { PointsSelectorComponent } from '#app/school/points/components/points-selector-component.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SlBannerCategorySelectComponent } from '#app/shared/banner-library/sl-banner-category-select-component.ts';
import { SlBannerSelect2Component } from '#app/shared/banner-library/sl-banner-select2-component.ts';
import { QrCodeService } from '#app/shared/qr-code/qr-code-service.ts';
import {
  ImageViewerComponent,
  type ImageViewerData,
} from '#app/shared/qr-code/components/image-viewer-component.ts';
import { ComposerDraft } from '../draft/composer-draft.ts';
import { BODY_LIMIT, remainingHint } from '../draft/text-limit.ts';
import { EventDaysComponent } from './event-days-component.ts';
import { type EventDraft, TITLE_LIMIT } from './event-draft.ts';
import { EventMessages } from './event-messages.ts';
import { formatPrice, showPrice } from './ticket-price.ts';

@Component({
  selector: 'sl-create-event',
  imports: [
    EventDaysComponent,
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    FormToggleComponent,
    HasPermissionPipe,
    PointsSelectorComponent,
    SlBannerCategorySelectComponent,
    SlBannerSelect2Component,
    SlBodyInputComponent,
    SlBtnComponent,
    SlExpansionPanelComponent,
    SlFileInputUploadComponent,
    SlTextareaComponent,
  ],
  templateUrl: './sl-create-event-component.html',
  styleUrls: ['../composer-form.css', './sl-create-event-component.css'],
})
export class SlCreateEventComponent {
  private readonly injector = inject(Injector);
  private readonly overlays = inject(ModalOverlayService);
  private readonly qrCodes = inject(QrCodeService);
  private readonly sorla = inject(SorlaFacade);
  /**
   * Has to stay above the price field, whose initial value is read from the draft while the class
   * is being constructed.
   */
  protected readonly draft = inject<ComposerDraft<EventDraft>>(ComposerDraft);
  protected readonly mayGivePoints = inject(PointsManagerService).canCurrentUserAllocatePoints;

  protected readonly messages = EventMessages;
  protected readonly titleLimit = TITLE_LIMIT;
  protected readonly bodyLimit = BODY_LIMIT;
  protected readonly categories = Object.values(EventCategory).map(value => ({
    value: value as string,
    label: getEventCategoryPrettyString(value),
  }));

  protected readonly bannerCategories = signal<readonly Banner_Category[]>([]);
  /**
   * Reads the draft only once, so later changes to the stored price don't reach the field by
   * themselves. A stored 1234.5 starts as "1,234.50", and 0 as an empty field.
   */
  protected readonly price = signal(showPrice(this.draft.value().ticketPrice));
  protected readonly hasCheckin = computed(() =>
    this.sorla.getModuleEnabled(ModuleToggleKey.CHECKIN_ENABLED),
  );
  protected readonly titleHint = computed(() =>
    remainingHint(this.draft.value().title, TITLE_LIMIT),
  );
  /**
   * The error of bannerHash speaks for both kinds of banner, because its validator in eventSchema
   * also accepts an uploaded picture. It is held back until the field has been touched.
   */
  protected readonly needsBanner = computed(() => {
    const { touched, errors } = this.draft.fields.bannerHash();
    return touched() && errors().length > 0;
  });

  /** Choosing a banner from the library removes the uploaded picture, and vice versa. */
  protected chooseBanner(bannerHash: string): void {
    // An empty hash is ignored, since patching it would clear an uploaded picture without putting
    // a banner in its place.
    if (bannerHash) this.draft.patch({ bannerHash, bannerAsset: '' });
  }

  /**
   * Switching tickets off clears all that belongs to them, so no price or sales text stays behind
   * in a free event. Switching them on changes nothing but the flag, and the author starts with
   * empty fields.
   */
  protected setTicketed(hasTickets: boolean): void {
    const none = { ticketUrl: '', ticketInfo: '', sellsOnline: false, sellsInPerson: false };
    this.draft.patch(hasTickets ? { hasTickets } : { hasTickets, ticketPrice: 0, ...none });
    if (!hasTickets) this.price.set('');
  }

  /**
   * Reads the whole text of the field anew at each change. Typing 5 after "0.50" gives "0.505",
   * whose digits 505 become "5.05". Text without digits gives an empty price, which Number turns
   * into 0 for the draft.
   */
  protected onTicketPriceChange(text: string): void {
    const price = formatPrice(text);
    // The field would keep a typed letter if the price stayed the same all the time.
    this.price.set(text);
    // An event handler runs outside an injection context, where afterNextRender throws unless it
    // is given an injector.
    afterNextRender(() => this.price.set(price), { injector: this.injector });
    // Messages contain the price in single precision, so round it now.
    this.draft.patch({ ticketPrice: Math.fround(Number(price)) });
  }

  /**
   * Takes the ID and the title from the draft before waiting, so both belong to the same state
   * even if the author types meanwhile. If the code can't be created, the promise rejects and no
   * overlay opens.
   */
  protected async viewQrCode(): Promise<void> {
    const { eventReasonId, title: caption } = this.draft.value();
    const imageUrl = await this.qrCodes.createCheckinReasonQrCode(eventReasonId);
    const data: ImageViewerData = { imageUrl, caption };
    this.overlays.open(ImageViewerComponent, { data });
  }
}
