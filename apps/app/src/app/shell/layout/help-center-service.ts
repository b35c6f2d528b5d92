import { Service, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { from } from 'rxjs';
import { AppAnalyticsPort } from '#platform/analytics/app-analytics-port.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { LinkOpenerService } from '#app/core/link-opener/link-opener-service.ts';

/** Opens the help. It is part of the product tours; without them, it is a page of its own. */
@Service()
export class HelpCenterService {
  private readonly config = inject(AppConfigService);
  private readonly linkOpener = inject(LinkOpenerService);
  private readonly runtime = inject(AppRuntimeService);
  private readonly tours = inject(AppAnalyticsPort);

  private readonly hasTours = computed(
    () => !!this.config.getValue('userpilotAnalyticsToken') && !this.runtime.isNativeApp('ios'),
  );
  /** Undefined while they load. */
  private readonly areToursLoaded = toSignal(from(this.tours.whenLoaded));
  private readonly url = computed(() => this.config.getValue('helpCenterUrl'));

  readonly isAvailable = computed(
    () => !!this.url() || (this.hasTours() && this.areToursLoaded() !== false),
  );

  openHelpCenter(): void {
    // Doesn't wait for the tours: browsers may block a tab that opens later.
    if (this.hasTours() && (this.areToursLoaded() || !this.url())) this.tours.openResourceCenter();
    else this.linkOpener.open(this.url());
  }
}
