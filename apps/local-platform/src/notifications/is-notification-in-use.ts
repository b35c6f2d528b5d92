/*
 * Decides whether a notification belongs to something that the school has switched on. Its type
 * and its action are judged separately, and either can rule it out.
 */
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { isTypeInUse } from '#domain/sorla/is-type-in-use.ts';
import type { School } from '../school.ts';
import { getSetting, sorlaSettings } from '../sorla/sorla-settings.ts';
import type { NotificationContent } from './notify.ts';

/**
 * The names of the possible actions, without the `undefined` of a notification that has none.
 */
type Action = NonNullable<NonNullable<NotificationContent['action']>['case']>;

/** The modules to which the pages of the actions belong. */
const MODULES: Partial<Record<Action, ModuleToggleKey>> = {
  actionOpenContent: ModuleToggleKey.COMMUNITY_ENABLED,
  actionReportedContent: ModuleToggleKey.COMMUNITY_ENABLED,
  actionGroupContent: ModuleToggleKey.COMMUNITY_ENABLED,
  actionOpenChallengeResponse: ModuleToggleKey.COMMUNITY_ENABLED,
  actionGalleryPhoto: ModuleToggleKey.PHOTO_GALLERY_ENABLED,
  actionOpenStudentId: ModuleToggleKey.STUDENT_ID_ENABLED,
  actionOpenBehavior: ModuleToggleKey.TRACKING_ENABLED,
};

/** Nobody is notified about a module, or about groups, while the school has them switched off. */
export function isNotificationInUse(
  school: School,
  {
    notificationType = '',
    action,
  }: Pick<NotificationContent, 'action'> & { readonly notificationType?: string },
): boolean {
  const { featureToggle } = sorlaSettings(school);
  // Stays undefined without an action, or for one that `MODULES` doesn't list. Such an action
  // rules nothing out.
  const opened = action?.case && MODULES[action.case];
  // News of a group needs both the community module and the setting for groups.
  return (
    isTypeInUse(notificationType, key => featureToggle[key]) &&
    (!opened || featureToggle[opened]) &&
    (action?.case !== 'actionGroupContent' || getSetting(school, 'FEATURE_ENABLE_GROUPS'))
  );
}
