import type { DialogRef } from '@angular/cdk/dialog';
import { Injector, Service, effect, inject, untracked } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, firstValueFrom, map, startWith } from 'rxjs';
import { FtueKey } from '#domain/ftue/ftue-key.ts';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SorlaType } from '#domain/sorla/sorla-type.ts';
import { UserPreferences } from '#generated/services/user_preferences';
import { BackStack } from '#ui/back/back-stack.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { type DialogWelcomeData, DialogWelcomeComponent } from './dialog-welcome-component.ts';
import { FIRST_USE_SCREENS, type TourFacts, isForUser } from './first-use-screens.ts';

/** Pages on which nobody is greeted yet. */
const ON_THE_WAY = /^\/(landing|landing2|kiosk)\b/;

/** Greets people with the first-use screens that they have not seen, one after the other. */
@Service()
export class FtueService {
  private readonly authInfo = inject(AuthInfoService);
  private readonly backStack = inject(BackStack);
  private readonly injector = inject(Injector);
  private readonly overlayHost = inject(OverlayHost);
  private readonly permissions = inject(PermissionsService);
  private readonly preferences = grpcClient(UserPreferences);
  private readonly router = inject(Router);
  private readonly sorla = inject(SorlaFacade);
  private readonly failures = inject(FailureService);

  /** The screens that were seen since the sign-in. */
  private readonly seen = new Set<FtueKey>();
  private dialog: DialogRef | undefined;

  startup(): void {
    effect(
      () => {
        const isKnown = this.authInfo.hasAuthResponse();
        untracked(() => {
          if (isKnown) void this.arrival().then(() => this.fireNextScreen());
          else this.resetScreens();
        });
      },
      { injector: this.injector },
    );
  }

  private resetScreens(): void {
    this.seen.clear();
    this.dialog?.close();
  }

  /** Resolves when the person has reached a page of the application. */
  private arrival(): Promise<unknown> {
    const url$ = this.router.events.pipe(
      filter(event => event instanceof NavigationEnd),
      map(({ urlAfterRedirects }) => urlAfterRedirects),
      startWith(this.router.url),
    );
    return firstValueFrom(url$.pipe(filter(url => !ON_THE_WAY.test(url))));
  }

  private async fireNextScreen(): Promise<void> {
    const facts = await this.facts();
    const screen = FIRST_USE_SCREENS.find(
      one => !this.hasSeenScreen(one.key) && isForUser(one, facts),
    );
    const hasFeed = this.sorla.getModuleEnabled(ModuleToggleKey.COMMUNITY_ENABLED);
    if (!screen || !hasFeed) return;
    const isTour = 'steps' in screen;
    const component = isTour ? DialogWelcomeComponent : await screen.loadDialog();
    if (this.dialog || !this.authInfo.authInfo()) return;

    const data: DialogWelcomeData | undefined = isTour
      ? { heading: screen.heading, steps: screen.steps(facts) }
      : undefined;
    const dialog = this.overlayHost.openDialog(component, {
      data,
      disableClose: true,
      closeOnNavigation: false,
    });
    this.dialog = dialog;
    // Back would change the page behind the dialog. Instead, it skips a tour, while a question
    // stays.
    this.backStack.set(dialog, () => isTour && dialog.close());
    await firstValueFrom(dialog.closed);
    this.dialog = undefined;
    if (!this.authInfo.authInfo()) return;
    this.markAsSeen(screen.key);
    if (screen.key === FtueKey.DISTRICT_FTUE) await this.refreshFeeds();
    await this.fireNextScreen();
  }

  /** The chosen schools decide what the feeds show. */
  private async refreshFeeds(): Promise<void> {
    const { ContentEvents } = await import('#app/community/content/content-events.ts');
    this.injector.get(ContentEvents).emitContentFeedsUpdate();
  }

  private hasSeenScreen(key: FtueKey): boolean {
    return this.seen.has(key) || !!this.authInfo.ftueScreens()?.includes(key);
  }

  /** If the backend can't be reached, the screen appears again after the next sign-in. */
  private markAsSeen(key: FtueKey): void {
    this.seen.add(key);
    this.preferences.ftueMarkSeen({ key }).catch(this.failures.report);
  }

  private async facts(): Promise<TourFacts> {
    return {
      role: this.permissions.sorlaRoleType(),
      sorlaName: this.sorla.sorlaInfo()?.name ?? '',
      enableGroups:
        this.sorla.getSetting('FEATURE_ENABLE_GROUPS') &&
        this.permissions.hasPermission(Permission.CONTENT_GROUP_ENABLED),
      hasBehaviors: this.sorla.getModuleEnabled(ModuleToggleKey.TRACKING_ENABLED),
      needsSchool: await this.needsSchool(),
    };
  }

  private async needsSchool(): Promise<boolean> {
    const isDistrict =
      this.sorla.getSetting('FEATURE_DISTRICT_ENABLED') &&
      this.sorla.sorlaInfo()?.sorlaType === SorlaType.SORLA;
    if (!isDistrict || this.hasSeenScreen(FtueKey.DISTRICT_FTUE)) return false;
    try {
      const { GroupsFacade } = await import('#app/shared/group-data/groups-facade.ts');
      const groups = this.injector.get(GroupsFacade);
      await groups.whenLoaded();
      return groups.getParentGroups().length > 0 && !groups.getMyParentGroups().length;
    } catch {
      // The facade has reported the failure, and the question appears again after the next sign-in.
      return false;
    }
  }
}
