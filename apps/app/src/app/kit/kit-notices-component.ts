import { Component, inject } from '@angular/core';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { PointsHistoryType } from '#domain/points/points-history-type.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { PbisNotificationOverlayComponent } from '../school/behaviors/notice/pbis-notification-overlay-component.ts';
import { PbisRouteService } from '#app/school/behaviors/pbis-route-service.ts';
import { CheckinRouteService } from '#app/school/checkin/checkin-route-service.ts';
import {
  BadgeDialogService,
  PointsDialogService,
} from '#app/shared/celebration/celebration-services.ts';
import { PointsHistoryIconComponent } from '#app/shared/celebration/components/points-history-icon-component.ts';
import { PointsHistoryItemComponent } from '#app/shared/celebration/components/points-history-item-component.ts';
import { KioskModeModalComponent } from '#app/shared/kiosk-setup/components/kiosk-mode-modal-component.ts';
import { PeopleFacade } from '#app/shared/people-data/people-facade.ts';
import { TeacherSearchDirective } from '#app/shared/people-data/components/teacher-search-directive.ts';
import { QrCodeService } from '#app/shared/qr-code/qr-code-service.ts';
import {
  ImageViewerComponent,
  type ImageViewerData,
} from '#app/shared/qr-code/components/image-viewer-component.ts';

const staff = ['Clara Whitlock', 'Helen Marchetti', 'Ravi Menon'].map(name => ({
  personHash: name,
  displayName: name,
}));

@Component({
  selector: 'sl-kit-notices',
  imports: [
    FormSelectComponent,
    PointsHistoryIconComponent,
    PointsHistoryItemComponent,
    SlBtnComponent,
    TeacherSearchDirective,
  ],
  providers: [
    { provide: PeopleFacade, useValue: { fetchPeopleByRoleTypes: () => Promise.resolve(staff) } },
  ],
  template: `
    <div>
      @for (type of types; track type) {
        <sl-points-history-icon variant="notification" [type]="type" />
      }
    </div>
    <sl-form-select slTeacherSearch placeholder="Given by" searchable isClearable />
    <sl-points-history-item [item]="item" />
    <div>
      <sl-btn variant="outlined" (pressed)="celebratePoints()">Celebrate points</sl-btn>
      <sl-btn variant="outlined" (pressed)="celebrateBadge()">Celebrate a badge</sl-btn>
      <sl-btn variant="outlined" (pressed)="showQrCode()">QR code</sl-btn>
      <sl-btn variant="outlined" (pressed)="checkins.goToCheckin()">Check in manager</sl-btn>
      <sl-btn variant="outlined" (pressed)="showKioskModal()">Kiosk mode</sl-btn>
      <sl-btn variant="outlined" (pressed)="showBehavior()">Behavior notice</sl-btn>
      <sl-btn variant="outlined" (pressed)="behaviors.gotoPbis()">Behavior manager</sl-btn>
    </div>
  `,
  styleUrl: './kit-section.css',
})
export class KitNoticesComponent {
  private readonly badges = inject(BadgeDialogService);
  private readonly overlays = inject(ModalOverlayService);
  private readonly points = inject(PointsDialogService);
  private readonly qrCodes = inject(QrCodeService);

  protected readonly behaviors = inject(PbisRouteService);
  protected readonly checkins = inject(CheckinRouteService);
  protected readonly types = Object.values(PointsHistoryType);
  protected readonly item = {
    type: PointsHistoryType.PRAISE,
    points: 5,
    reason: 'Helped a classmate catch up after a week away from school',
    date: { $typeName: 'common.DateTime', ...toDateTime(new Date()) } as const,
  };

  protected showKioskModal(): void {
    this.overlays.open(KioskModeModalComponent);
  }

  protected showBehavior(): void {
    this.overlays.open(PbisNotificationOverlayComponent, { data: { behaviorId: 1 } });
  }

  protected celebratePoints(): void {
    void this.points.open({
      text: 'You earned 25 points',
      body: 'Science fair',
      showConfetti: true,
    });
  }

  protected celebrateBadge(): void {
    const image = 'local-platform/library/badge-medal.svg';
    void this.badges.open({
      text: 'New badge',
      body: 'Reading marathon',
      image,
      showConfetti: true,
    });
  }

  protected async showQrCode(): Promise<void> {
    const imageUrl = await this.qrCodes.createCheckinReasonQrCode(12);
    const data: ImageViewerData = { imageUrl, caption: 'Library' };
    this.overlays.open(ImageViewerComponent, { data });
  }
}
