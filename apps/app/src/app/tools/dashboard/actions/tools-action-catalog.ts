/*
 * Builds the list of dashboard actions, each with its own access check, and keeps the person's
 * favorites as a list of keys in user storage. The access checks are functions that read signals,
 * so the computed lists that call them follow a change of permissions or settings. The favorites
 * are matched against the full list and not against the usable one, so whoever shows them has to
 * apply the access check too. A toggle changes the value in memory first and then writes it, so
 * the views don't wait for the storage.
 */
import { Service, computed, inject, resource } from '@angular/core';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { PointRewardsService } from '#app/school/points/point-rewards-service.ts';
import { PointsManagerService } from '#app/school/points/points-manager-service.ts';
import { RedeemPointsModalService } from '#app/school/points/redeem-points-modal-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectSessionKey } from '#app/session/session-key.ts';
import { KioskPermissionsService } from '#app/shared/kiosk-setup/kiosk-permissions-service.ts';
import { SelectionAssignerOpener } from '#app/shared/selection-assigner/selection-assigner-opener.ts';
import { SelectionAssignerRoutes } from '#app/shared/selection-assigner/selection-assigner-routes.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { ToolsService } from '../../tools-service.ts';
import { ToolsActionLabel as Label } from './tools-actions-messages.ts';
import { ToolsActionsService } from './tools-actions-service.ts';

/**
 * These keys are also what the favorites are stored as. After a renaming, a stored key matches no
 * action and that favorite disappears from the dashboard.
 */
export type ToolActionKey =
  | 'create_hall_pass'
  | 'check_in'
  | 'self_check_in'
  | 'assign_activity'
  | 'assign_praise'
  | 'assign_guidance'
  | 'assign_consequence'
  | 'redeem_points'
  | 'manage_points'
  | 'kiosk_mode';

export interface ToolAction {
  readonly key: ToolActionKey;
  /**
   * Decides whether the action counts as an assignment, which in turn decides whether the "More
   * actions" menu is offered.
   */
  readonly category: 'hall_pass' | 'check_in' | 'activity' | 'pbis' | 'points' | 'kiosk';
  readonly label: string;
  readonly icon: string;
  /**
   * A CSS color, given as a custom property so that it follows the theme.
   */
  readonly iconColor: string;
  /** Whether the signed-in person may open what the action leads to. It reads signals. */
  readonly canUse: () => boolean;
  /**
   * Several actions return a promise. The components that call this don't wait for it.
   */
  readonly onPress: () => unknown;
}

/**
 * Used only while nothing is stored. Someone who has removed every favorite has an empty list in
 * storage, which is kept and not replaced by these.
 */
const FIRST_FAVORITES: readonly ToolActionKey[] = [
  'create_hall_pass',
  'assign_praise',
  'assign_guidance',
];
/**
 * Points and kiosk are left out, so a person who can use nothing but the kiosk mode gets no "More
 * actions" menu.
 */
const ASSIGN_CATEGORIES: readonly ToolAction['category'][] = [
  'hall_pass',
  'check_in',
  'activity',
  'pbis',
];

/**
 * The actions that the dashboards offer, and the ones that the signed-in person has marked as
 * favorites.
 */
@Service()
export class ToolsActionCatalog {
  private readonly sorla = inject(SorlaFacade);
  private readonly storage = inject(UserStorage);

  /**
   * Built once, in a field initializer, because the function needs an injection context. What can
   * change later sits inside the functions of each action.
   */
  readonly actions = injectActions();
  readonly usableActions = computed(() => this.actions.filter(({ canUse }) => canUse()));
  /** Whether the person may assign anything, since "More actions" consists of assignments. */
  readonly hasAssignActions = computed(() =>
    this.usableActions().some(({ category }) => ASSIGN_CATEGORIES.includes(category)),
  );

  /**
   * Loads again when the session key changes. The storage key is read inside the loader, where
   * signals aren't tracked, so a change of the hash alone starts no new load.
   */
  private readonly favoriteKeys = resource({
    params: injectSessionKey(),
    loader: async () =>
      ((await this.storage.getItem(this.storageKey)) as readonly string[] | null) ??
      FIRST_FAVORITES,
  });
  /** Undefined until they have loaded. */
  readonly favoriteActions = computed(() => {
    // Filtering the actions keeps their order, whatever the order of the keys: a stored
    // "assign_guidance", "create_hall_pass" still shows the hall pass first. Stored keys without
    // an action drop out.
    const keys = this.favoriteKeys.value();
    return keys && this.actions.filter(({ key }) => keys.includes(key));
  });

  /**
   * Call it only once the favorites have loaded, since before that it starts from an empty list
   * and writes that result over the stored one. With "check_in" and "kiosk_mode" stored, toggling
   * "kiosk_mode" leaves "check_in", and toggling it again appends it at the end. Each change makes
   * a new array, so the signal notices it and the default list stays intact.
   */
  async toggleFavorite({ key }: ToolAction): Promise<void> {
    const keys = this.favoriteKeys.value() ?? [];
    const changed = keys.includes(key) ? keys.filter(one => one !== key) : [...keys, key];
    this.favoriteKeys.set(changed);
    await this.storage.setItem(this.storageKey, changed);
  }

  /**
   * The hash keeps the favorites of different sorlas apart. It is read at each use and not fixed
   * when the service is created.
   */
  private get storageKey(): string {
    return `${this.sorla.sorlaInfo()?.hash}:favorite-tools`;
  }
}

/**
 * Must run in an injection context. The services are injected up front because the functions below
 * run later, when inject can no longer be called.
 */
function injectActions(): readonly ToolAction[] {
  const assigner = inject(SelectionAssignerOpener);
  const kiosk = inject(KioskPermissionsService);
  const navigation = inject(NavigationService);
  const permissions = inject(PermissionsService);
  const points = inject(PointsManagerService);
  const redeem = inject(RedeemPointsModalService);
  const rewards = inject(PointRewardsService);
  const sorla = inject(SorlaFacade);
  const tools = inject(ToolsActionsService);
  const { toolType } = inject(ToolsService);

  // Returns a function and not the answer, so that the check runs inside the computed lists.
  // Asking here would freeze the answer from when the catalog was created.
  const canAssign = (path: string) => () => assigner.canOpen(path);
  // The behavior assigner is shared by praise, guidance and consequence, so being able to open it
  // isn't enough and each action adds its own permission.
  const canAssignBehavior = (permission: Permission) => () =>
    assigner.canOpen(SelectionAssignerRoutes.BEHAVIOR) && permissions.hasPermission(permission);
  const canAssignConsequence = canAssignBehavior(Permission.CONSEQUENCE_CREATE);

  return [
    {
      key: 'create_hall_pass',
      category: 'hall_pass',
      label: Label.HALL_PASS_BTN,
      icon: 'sl-hallpass-menu-o',
      iconColor: 'var(--sl-color-hall-pass)',
      canUse: canAssign(SelectionAssignerRoutes.HALL_PASS),
      // The service checks at the press whether passes are enabled and shows a notice if not, so
      // this access check doesn't ask for that setting itself.
      onPress: () => tools.openHallpassAssignmentForm(),
    },
    {
      key: 'check_in',
      category: 'check_in',
      label: Label.CHECK_IN_BTN,
      icon: 'sl-checkin-menu-o',
      iconColor: 'var(--sl-color-check-in)',
      canUse: canAssign(SelectionAssignerRoutes.CHECK_IN),
      onPress: () => tools.openCheckinForm(),
    },
    {
      key: 'self_check_in',
      category: 'check_in',
      label: Label.SELF_CHECK_IN_BTN,
      icon: 'sl-checkin-menu-o',
      iconColor: 'var(--sl-color-check-in)',
      // Doesn't depend on the assigner, unlike the check-in above, because students start this for
      // themselves.
      canUse: () =>
        toolType() === 'student' &&
        sorla.getModuleEnabled(ModuleToggleKey.CHECKIN_ENABLED) &&
        permissions.hasPermission(Permission.SELF_CHECKIN),
      onPress: () => tools.openSelfCheckin(),
    },
    {
      key: 'assign_activity',
      category: 'activity',
      label: Label.ACTIVITY_BTN,
      icon: 'sl-flextime-menu-o',
      iconColor: 'var(--sl-color-flextime)',
      // Tied to the navigation instead of the assigner, since the press leads to a page below
      // "flextime".
      canUse: () =>
        navigation.canOpen('flextime') &&
        permissions.hasPermission(
          [Permission.FLEX_TIME_MANAGE, Permission.FLEXTIME_MANAGE_OWN_ACTIVITY],
          false,
        ),
      onPress: () => tools.openAssignActivityForm(),
    },
    {
      key: 'assign_praise',
      category: 'pbis',
      label: Label.PRAISE_BTN,
      icon: 'sl-behavior-praise',
      iconColor: 'var(--sl-color-behavior-praise)',
      canUse: canAssignBehavior(Permission.PBIS_CREATE),
      // Praise, guidance and consequence open the same assigner and differ only in the tab.
      onPress: () => tools.openPbisTrackingForm('praise'),
    },
    {
      key: 'assign_guidance',
      category: 'pbis',
      label: Label.GUIDANCE_BTN,
      icon: 'sl-behavior-guidance',
      iconColor: 'var(--sl-color-warn)',
      canUse: canAssignBehavior(Permission.PBIS_CREATE),
      onPress: () => tools.openPbisTrackingForm('guidance'),
    },
    {
      key: 'assign_consequence',
      category: 'pbis',
      label: Label.CONSEQUENCE_BTN,
      icon: 'consequence',
      iconColor: 'var(--sl-color-behavior-consequence)',
      // A consequence needs a setting on top of the route and the permission, which praise and
      // guidance don't.
      canUse: () => canAssignConsequence() && sorla.getSetting('BM_CONSEQUENCE_ENABLE'),
      onPress: () => tools.openPbisTrackingForm('consequence'),
    },
    {
      key: 'redeem_points',
      category: 'points',
      label: Label.REDEEM_POINTS_BTN,
      icon: 'sl-points-menu-o',
      iconColor: 'var(--sl-color-community)',
      canUse: () => sorla.getSetting('PM_REWARDS_STORE') && rewards.canRedeemPoints(),
      onPress: () => redeem.openPeopleSelector(),
    },
    {
      key: 'manage_points',
      category: 'points',
      label: Label.MANAGE_POINTS_BTN,
      icon: 'sl-points-menu-o',
      iconColor: 'var(--sl-color-community)',
      canUse: () => points.canCurrentUserAllocatePoints(),
      onPress: () => points.openManagePoints(),
    },
    {
      key: 'kiosk_mode',
      category: 'kiosk',
      label: Label.KIOSK_MODE_BTN,
      icon: 'sl-kiosk',
      iconColor: 'var(--sl-color-primary)',
      // The kiosk must be enabled and the person must manage hall passes; either one alone leaves
      // the action out.
      canUse: () =>
        kiosk.isKioskEnabled() && permissions.hasPermission(Permission.HALL_PASS_MANAGE),
      onPress: () => tools.showKioskModal(),
    },
  ];
}
