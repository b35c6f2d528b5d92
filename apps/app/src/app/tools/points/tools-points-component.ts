/*
 * Shows a person's redeemable and total points above a choice of pages, which are the child
 * routes. The totals are loaded for the hash of the shown person and refreshed on
 * `POINTS_CHANGED`, while redeemed points are subtracted locally without a request. Choosing a
 * page only navigates. The selected page is then read back from the route, so the URL decides
 * which one is marked.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router, RouterOutlet } from '@angular/router';
import { POINTS_CHANGED, PointsManagerService } from '#app/school/points/points-manager-service.ts';
import { PointRewardsService } from '#app/school/points/point-rewards-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { NavigationAccessChecker } from '#app/session/navigation-access-checker.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectShownPerson } from '#app/session/shown-person.ts';
import { ToolsRoutes } from '#domain/tools/tools-routes.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { PointsPageMessages, formatPoints } from './points-page-messages.ts';

/** The figures about a person's points, above the pages with the details. */
@Component({
  selector: 'sl-tools-points',
  imports: [RouterOutlet, SlIconComponent, SlLoadStatusComponent, ToggleGroupComponent],
  template: `
    <section>
      <img alt="" src="/assets/points/trophy.svg" />
      <h2>{{ messages.POINTS_BANNER_MESSAGE }}</h2>
      <!-- Also while they load, so that the page below doesn't move when they arrive. -->
      @if (totals.hasValue() || totals.isLoading()) {
        <dl>
          @if (sorla.getSetting('PM_REWARDS_STORE')) {
            <div>
              <dt>{{ messages.REDEEMABLE_POINTS }}</dt>
              <dd>
                <sl-icon iconName="sl-points-menu" />
                {{ redeemable() }}
              </dd>
            </div>
          }
          <div>
            <dt>{{ messages.LIFETIME_POINTS }}</dt>
            <dd>
              <sl-icon iconName="sl-points-menu" />
              {{ lifetime() }}
            </dd>
          </div>
        </dl>
      }
    </section>
    <sl-load-status failureOnly [source]="totals" [failed]="messages.TOTALS_ERROR" />
    <sl-toggle-group
      [label]="messages.PAGES"
      [options]="pages()"
      [value]="page()"
      (valueChange)="open($event)"
    />
    <div><router-outlet /></div>
  `,
  styleUrls: ['../personal-page.css', './tools-points-component.css'],
})
export class ToolsPointsComponent {
  private readonly accessChecker = inject(NavigationAccessChecker);
  private readonly ownHash = inject(AuthInfoService).authPersonHash;
  private readonly points = inject(PointsManagerService);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly shown = injectShownPerson();

  protected readonly messages = PointsPageMessages;
  protected readonly sorla = inject(SorlaFacade);

  protected readonly totals = resource({
    // An undefined value keeps the resource idle, so nothing is requested while the hash is
    // missing or empty.
    params: () => this.shown.hash() || undefined,
    loader: ({ params }) => this.points.getProfilePointsSummary(params),
  });
  /** Nobody can spend less than nothing, even if points were removed after they were spent. */
  protected readonly redeemable = computed(() =>
    this.totals.hasValue() ? formatPoints(Math.max(0, this.totals.value().redeemablePoints)) : '…',
  );
  /**
   * Not limited to 0 like the redeemable points, so a negative total appears as it is, such as "-3
   * pts".
   */
  protected readonly lifetime = computed(() =>
    this.totals.hasValue() ? formatPoints(this.totals.value().totalPoints) : '…',
  );
  /**
   * Relies on being shown by a route with children, hence the two `!`. Pages that the user may not
   * open are left out, as are routes without a title.
   */
  protected readonly pages = computed(() =>
    this.route
      .routeConfig!.children!.filter(
        ({ title, data }) => title && this.accessChecker.canAccess(data),
      )
      .map(({ path, title }) => ({ value: path, label: title as string })),
  );
  protected readonly page = computed(() => {
    // Read only for its side effect: the snapshot isn't a signal, so without this the `computed`
    // would keep the old page after a navigation.
    this.router.lastSuccessfulNavigation();
    return this.route.snapshot.firstChild?.routeConfig?.path;
  });

  constructor() {
    refreshOn(POINTS_CHANGED, this.totals);
    inject(PointRewardsService)
      .onPointsRedeemed$.pipe(takeUntilDestroyed())
      .subscribe(points => {
        // Redeeming concerns the user's own points, so the figures of another person stay as they
        // are. The check for a value also has to come before `value()`, which throws if loading
        // failed.
        if (!this.totals.hasValue() || this.shown.hash() !== this.ownHash()) return;
        const { redeemablePoints, ...totals } = this.totals.value();
        // With 120 redeemable points, redeeming 50 leaves 70, and the total doesn't change. The
        // difference may fall below 0 here, since `redeemable` limits only what is shown.
        this.totals.set({ ...totals, redeemablePoints: redeemablePoints - points });
      });
  }

  /**
   * The value of an option is the path of its child route, so it can end the URL. Starting with
   * the path of the shown person keeps the user in the same profile or in the tools.
   */
  protected async open(page: unknown): Promise<void> {
    await this.router.navigateByUrl(`/${this.shown.path()}/${ToolsRoutes.POINTS}/${String(page)}`);
  }
}
