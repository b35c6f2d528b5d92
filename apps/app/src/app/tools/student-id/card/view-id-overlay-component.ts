/*
 * Loads the ID whose hash the card side supplies and derives from it what surrounds the card:
 * present classes, running passes and whether anything may be changed. One resource holds the
 * data, and it is read again when the device comes online, when hall passes change and after a new
 * photo was saved. A copy from this device makes the card read-only. While the overlay exists, the
 * screen is brightened.
 */
import {
  Component,
  DestroyRef,
  ElementRef,
  computed,
  effect,
  inject,
  viewChild,
} from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { CrisisResourcesRoute } from '#domain/student-id/view-id-route.ts';
import { ScreenBrightnessService } from '#platform/brightness/screen-brightness-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { printElement } from '#ui/print/print-element.ts';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { injectNow } from '#ui/time/inject-now.ts';
import { FailedPassChange } from '#app/school/hall-pass/failed-pass-change.ts';
import { HALL_PASSES_CHANGED } from '#app/school/hall-pass/hall-passes-changed.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectSessionKey } from '#app/session/session-key.ts';
import { injectPhotoUploader } from '#app/shared/student-id-image/inject-photo-uploader.ts';
import { injectCardSide } from '../inject-card-side.ts';
import type { StudentIdData } from '../student-id-data.ts';
import { StudentIdService } from '../student-id-service.ts';
import { ViewIdService } from '../view-id-service.ts';
import { clockScale } from '../view-id-settings.ts';
import { injectCurrentClasses } from './inject-current-classes.ts';
import { ViewIdBodyComponent } from './view-id-body-component.ts';
import { ViewIdHallpassComponent } from './view-id-hallpass-component.ts';
import { ViewIdMessages } from './view-id-messages.ts';
import { ViewIdScheduleComponent } from './view-id-schedule-component.ts';
import { ViewIdStickerComponent } from './view-id-sticker-component.ts';

/** The front of an ID. The running clock proves that it isn't a screenshot. */
@Component({
  selector: 'sl-view-id-overlay',
  imports: [
    SlBtnComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    ViewIdBodyComponent,
    ViewIdHallpassComponent,
    ViewIdScheduleComponent,
    ViewIdStickerComponent,
  ],
  templateUrl: './view-id-overlay-component.html',
  styles: `
    .blocks {
      display: flex;
      flex-direction: column;
      gap: 0.75rem;
      min-height: 100%;
    }
    sl-view-id-body {
      flex: 1;
    }

    /* On narrow phones, the largest clock must fit between the buttons. */
    @media (width < 360px) {
      sl-overlay-primary {
        --card-title-size: 1.375rem;
      }
    }

    /* On short screens, the code must stay visible without scrolling, since others scan it. */
    @media screen and (height < 50rem) {
      sl-view-id-sticker {
        --size: 3.25rem;
      }
      .blocks:has(sl-view-id-sticker, sl-view-id-hallpass) sl-view-id-body {
        font-size: clamp(0.75rem, 1.74dvh, 1rem);
      }
    }
    @media screen and (width >= 600px) and (height < 480px) {
      sl-overlay-primary {
        --card-width: 44rem;
      }
      .blocks {
        flex-flow: wrap;
        gap: 0.5rem;
      }
      .blocks > * {
        flex: 1 1 18rem;
      }
      .blocks sl-view-id-body,
      .blocks:has(sl-view-id-sticker, sl-view-id-hallpass) sl-view-id-body {
        flex-basis: 100%;
        font-size: clamp(0.625rem, 2.9dvh, 0.875rem);
      }
    }
  `,
  host: { '(window:online)': 'id.reload()' },
})
export class ViewIdOverlayComponent {
  private readonly calls = injectCallRunner();
  private readonly ids = inject(StudentIdService);
  private readonly openUploader = injectPhotoUploader();
  private readonly ownHash = inject(AuthInfoService).authPersonHash;
  private readonly sessionKey = injectSessionKey();
  private readonly sorla = inject(SorlaFacade);
  /**
   * Reads the DOM element instead of the component instance, because printing needs the element.
   */
  private readonly card = viewChild<unknown, ElementRef<HTMLElement>>('card', { read: ElementRef });

  protected readonly isDesktopView = inject(MediaService).isDesktopView;
  protected readonly messages = ViewIdMessages;
  protected readonly now = injectNow();
  protected readonly settings = inject(ViewIdService).viewIdSettings;
  protected readonly side = injectCardSide(CrisisResourcesRoute.ROOT);

  /**
   * The one source of the card's data. Passes, classes and the read-only state are derived from
   * it, so a reload updates them together.
   */
  protected readonly id = rxResource({
    // Nothing is read without a session key. The key is among the params although the stream uses
    // only the hash, so that a new key reads the same ID again.
    params: () => (this.sessionKey() ? [this.side.hash(), this.sessionKey()] : undefined),
    stream: ({ params: [hash] }) => this.ids.read(hash),
  });
  private readonly reload = injectReload(this.id);
  /**
   * `hasValue()` comes first because `value()` throws when the resource has failed. After a
   * failure, this is simply undefined.
   */
  protected readonly data = computed(() => (this.id.hasValue() ? this.id.value() : undefined));
  /**
   * Starts with the classes that came with the ID and refreshes them by itself. If the ID is
   * reloaded during such a refresh, the late answer is dropped, since the object it was started
   * for is no longer the one in `data`.
   */
  protected readonly currentClasses = injectCurrentClasses(this.data);
  /**
   * With the module enabled, this may be read only once an ID is loaded, as the `!` relies on it.
   * With the module disabled, the list is empty in any case.
   */
  protected readonly passes = computed(() =>
    this.sorla.getModuleEnabled(ModuleToggleKey.HALLPASS_ENABLED) ? this.data()!.activePasses : [],
  );
  /**
   * Also false while nothing is loaded, so it doesn't prove that an ID was read online.
   */
  protected readonly isOffline = computed(() => !!this.data()?.isOffline);
  /**
   * While no ID is loaded, its hash is undefined and differs from that of a signed-in person, so
   * the card starts out read-only.
   */
  protected readonly isReadOnly = computed(
    () => this.isOffline() || this.data()?.personHash !== this.ownHash(),
  );
  /**
   * The configured clock scale doesn't apply to a copy from this device, whose title keeps the
   * scale 1.
   */
  protected readonly titleScale = computed(() =>
    this.isOffline() ? 1 : clockScale(this.settings()),
  );

  /**
   * `brighten()` is called at once, and the function it returns is kept until the overlay is
   * destroyed.
   */
  constructor() {
    // The active passes are part of the ID's data and have no request of their own here, so a
    // change of passes concerns the whole ID.
    refreshOn(HALL_PASSES_CHANGED, this.id);
    const failedChange = inject(FailedPassChange);
    // The comparison with `false` also leaves out undefined, the state before an ID is loaded, in
    // which `passes()` could fail on its `!`. Afterwards the effect runs again for each new set of
    // passes.
    effect(() => {
      // The copy on this device doesn't know which passes have ended.
      if (this.data()?.isOffline === false)
        failedChange.settleUnless(this.passes().map(({ id }) => id));
    });
    // Scanners read a bright screen better.
    inject(DestroyRef).onDestroy(inject(ScreenBrightnessService).brighten());
  }

  protected async changeIdPhoto({ personHash, fileName }: StudentIdData): Promise<void> {
    // No change comes back if there is nothing to save, and then neither a request nor a reload
    // follows.
    const change = await this.openUploader(personHash, fileName);
    if (!change) return;
    // The reload belongs to the same call and runs only after the photo was saved. Started
    // earlier, it could still read the old photo.
    const save = async () => {
      await this.ids.changePhoto(personHash, change);
      this.reload();
    };
    // A rejected save ends up in the call runner, together with the message meant for this case.
    await this.calls.run(save, { failed: ViewIdMessages.PHOTO_ERROR });
  }

  /**
   * The `!` requires that the card is rendered, so this may be called only while the template
   * contains the element `card`.
   */
  protected print(): Promise<void> {
    return printElement(this.card()!.nativeElement);
  }
}
