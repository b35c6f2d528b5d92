import { Component, computed, inject, signal } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { EventCategory, getEventCategoryPrettyString } from '#domain/event';
import { ModuleToggleKey } from '#domain/sorla';
import type { Banner_Category } from '#generated/banner';
import { SlBtnComponent } from '#ui/button';
import { FormTextInputComponent } from '#ui/form';
import { SlExpansionPanelComponent } from '#ui/expansion-panel';
import { ModalOverlayService } from '#ui/overlay';
import { SlTextareaComponent } from '#ui/rich-text';
import { FormSelectComponent } from '#ui/select';
import { FormToggleComponent } from '#ui/toggle';
import { SlFileInputUploadComponent } from '#ui/upload';
import { SlBodyInputComponent } from '#app/community/body-input/components';
import { PointsManagerService } from '#app/school/points';
import { PointsSelectorComponent } from '#app/school/points/components';
import { HasPermissionPipe, SorlaFacade } from '#app/session';
import {
  SlBannerCategorySelectComponent,
  SlBannerSelect2Component,
} from '#app/shared/banner-library/components';
import { QrCodeService } from '#app/shared/qr-code';
import { ImageViewerComponent, type ImageViewerData } from '#app/shared/qr-code/components';
import { ComposerMessages } from '../composer-messages.ts';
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
  private readonly overlays = inject(ModalOverlayService);
  private readonly qrCodes = inject(QrCodeService);
  private readonly sorla = inject(SorlaFacade);
  protected readonly draft = inject<ComposerDraft<EventDraft>>(ComposerDraft);
  protected readonly mayGivePoints = inject(PointsManagerService).canCurrentUserAllocatePoints;

  protected readonly messages = EventMessages;
  protected readonly common = ComposerMessages;
  protected readonly titleLimit = TITLE_LIMIT;
  protected readonly bodyLimit = BODY_LIMIT;
  protected readonly categories = Object.values(EventCategory).map(value => ({
    value: value as string,
    label: getEventCategoryPrettyString(value),
  }));

  protected readonly bannerCategories = signal<readonly Banner_Category[]>([]);
  protected readonly price = signal(showPrice(this.draft.value().ticketPrice));
  protected readonly hasCheckin = computed(() =>
    this.sorla.getModuleEnabled(ModuleToggleKey.CHECKIN_ENABLED),
  );
  protected readonly titleHint = computed(() =>
    remainingHint(this.draft.value().title, TITLE_LIMIT),
  );
  protected readonly needsBanner = computed(() => {
    const { touched, errors } = this.draft.fields.bannerHash();
    return touched() && errors().length > 0;
  });

  /** The library's banner and the uploaded picture replace each other. */
  protected chooseBanner(bannerHash: string): void {
    if (bannerHash) this.draft.patch({ bannerHash, bannerAsset: '' });
  }

  protected setTicketed(hasTickets: boolean): void {
    const none = { ticketUrl: '', ticketInfo: '', sellsOnline: false, sellsInPerson: false };
    this.draft.patch(hasTickets ? { hasTickets } : { hasTickets, ticketPrice: 0, ...none });
    if (!hasTickets) this.price.set('');
  }

  protected onTicketPriceChange(text: string): void {
    this.price.set(formatPrice(text));
    // The wire carries it in single precision.
    this.draft.patch({ ticketPrice: Math.fround(Number(this.price())) });
  }

  protected async viewQrCode(): Promise<void> {
    const { eventReasonId, title: caption } = this.draft.value();
    const imageUrl = await this.qrCodes.createCheckinReasonQrCode(eventReasonId);
    const data: ImageViewerData = { imageUrl, caption };
    this.overlays.open(ImageViewerComponent, { data });
  }
}
