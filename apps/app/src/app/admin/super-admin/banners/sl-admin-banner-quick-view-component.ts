/*
 * Loads the banner whose hash is in the route and shows it in an overlay. The resource supplies
 * the image and the state of the archive switch, and the buttons that need a banner appear only
 * once it's loaded. Archiving changes the switch first and the backend second. Deleting asks for
 * confirmation and then closes the overlay, while editing replaces it with the editor.
 */
import { Component, computed, inject, input, linkedSignal, resource } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { getImageUrls } from '#ui/asset/image-url.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlRemoveProgramConfirmDialogComponent } from '#ui/dialog/sl-remove-program-confirm-dialog-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlImageComponent } from '#ui/image/sl-image-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { BannerAdminService } from './banner-admin-service.ts';
import { bannerEditorLink } from './banner-links.ts';
import { BannerMessages } from './banner-messages.ts';

/** Shows a banner of the library, with buttons to archive, edit or delete it. */
@Component({
  selector: 'sl-admin-banner-quick-view',
  imports: [
    FormToggleComponent,
    SlBtnComponent,
    SlImageComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
  ],
  template: `
    <sl-overlay-primary size="small" [overlayTitle]="messages.VIEW">
      <sl-load-status [source]="banner" [failed]="messages.LOAD_FAILED" />
      @if (banner.hasValue()) {
        <sl-image [srcs]="srcs()" [alt]="banner.value().keyword.join(', ')" />
        <sl-form-toggle
          [label]="messages.ARCHIVED"
          [disabled]="archiving.isRunning()"
          [value]="isArchived()"
          (valueChange)="setArchived($event)"
        />
      }
      <ng-template #overlayFooter>
        @if (banner.hasValue()) {
          <sl-btn
            variant="destructive"
            icon="trash-o"
            [loading]="deleting.isRunning()"
            (pressed)="deleteBanner()"
          >
            {{ messages.DELETE }}
          </sl-btn>
        }
        <span class="space"></span>
        <sl-btn variant="text" (pressed)="close()">{{ messages.CANCEL }}</sl-btn>
        @if (banner.hasValue()) {
          <sl-btn icon="sl-edit" (pressed)="editBanner()">{{ messages.EDIT }}</sl-btn>
        }
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    sl-image {
      aspect-ratio: 100 / 56.5;
      margin-bottom: 1.25rem;
      border-radius: var(--sl-radius-large);
    }
    .space {
      flex: 1;
    }
  `,
})
export class SlAdminBannerQuickViewComponent {
  private readonly banners = inject(BannerAdminService);
  private readonly overlay = inject(ModalOverlayRef);
  private readonly overlayHost = inject(OverlayHost);
  private readonly router = inject(Router);

  /** Set by the route. */
  readonly hash = input.required<string>();

  protected readonly messages = BannerMessages;
  /**
   * Each action has its own runner, so a running deletion doesn't disable the switch, and
   * archiving doesn't show the delete button as loading.
   */
  protected readonly archiving = injectCallRunner();
  protected readonly deleting = injectCallRunner();
  /**
   * Loads again whenever the route sets another hash.
   */
  protected readonly banner = resource({
    params: this.hash,
    loader: ({ params }) => this.banners.get(params),
  });
  /**
   * Takes its state from the loaded banner, but can also be set by hand until that banner changes.
   * The check comes first because reading the value after a failed load would throw.
   */
  protected readonly isArchived = linkedSignal(
    () => this.banner.hasValue() && this.banner.value().archived,
  );
  protected readonly srcs = computed(() =>
    this.banner.hasValue() ? getImageUrls(this.banner.value().image, ['cardbanner']) : [],
  );

  /** If the call fails, the switch returns to its previous state. */
  protected async setArchived(archived: boolean): Promise<void> {
    // Moves the switch before the backend has answered. After a success this value simply stays,
    // because the banner isn't loaded again here.
    this.isArchived.set(archived);
    const isDone = await this.archiving.run(() => this.banners.setArchived(this.hash(), archived), {
      failed: archived ? BannerMessages.ARCHIVE_FAILED : BannerMessages.RESTORE_FAILED,
      retry: false,
    });
    // If archiving fails, true goes back to false. The opposite of the wanted state is the
    // previous one, because the switch is disabled during the call and no second change can come
    // between.
    if (!isDone) this.isArchived.set(!archived);
  }

  protected editBanner(): void {
    // The editor takes the place of this view in the browser's history, so going back from there
    // doesn't lead here again.
    void this.router.navigate(bannerEditorLink(this.hash()), { replaceUrl: true });
  }

  protected async deleteBanner(): Promise<void> {
    const { closed } = this.overlayHost.openDialog<boolean>(SlRemoveProgramConfirmDialogComponent, {
      data: { titleLocaleValue: 'Banner', showSubTitle: false },
    });
    // The dialog may be closed without an answer. If closed then completes without a value,
    // firstValueFrom would reject, so the default turns this into a no. An undefined answer counts
    // as a no too.
    if (!(await firstValueFrom(closed, { defaultValue: false }))) return;
    await this.deleting.run(
      async () => {
        await this.banners.delete(this.hash());
        // Part of the call, so that it's reached only after the banner has been deleted. If the
        // deletion fails, the overlay stays open and the user can try again.
        this.close();
      },
      { failed: BannerMessages.DELETE_FAILED, succeeded: BannerMessages.DELETED, retry: false },
    );
  }

  protected close(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }
}
