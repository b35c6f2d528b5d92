import { BehaviorCategory, toBehaviorCategory } from '#domain/behavior/behavior-category.ts';
import { getAppColor } from '#ui/color/get-app-color.ts';

const { PRAISE, GUIDANCE } = BehaviorCategory;

export const BEHAVIOR_ICON_NAMESPACE = 'sorla.behaviors';

/** The default icon and color for types of each category. */
export const BEHAVIOR_CATEGORY_STYLE = {
  [PRAISE]: { icon: 'behavior-praise', color: getAppColor('behavior-praise') },
  [GUIDANCE]: { icon: 'behavior-guidance', color: getAppColor('behavior-consequence') },
};
export const CONSEQUENCE_CATEGORY_STYLE = {
  [PRAISE]: { ...BEHAVIOR_CATEGORY_STYLE[PRAISE], icon: 'consequence-praise' },
  [GUIDANCE]: { ...BEHAVIOR_CATEGORY_STYLE[GUIDANCE], icon: 'consequence-guidance' },
};

export type CategoryStyle = typeof BEHAVIOR_CATEGORY_STYLE;

interface Styled {
  readonly categoryId: number;
  readonly iconType: string;
  readonly iconColor: string;
}

/** Returns the icon and color of a type, for tiles, lists, chips and steps. */
export function typeLook({ categoryId, iconType, iconColor }: Styled, style: CategoryStyle) {
  const { icon, color } = style[toBehaviorCategory(categoryId)];
  return {
    icon: iconType || icon,
    color: iconColor || color,
    iconNamespace: BEHAVIOR_ICON_NAMESPACE,
  };
}

export const behaviorLook = (type: Styled) => typeLook(type, BEHAVIOR_CATEGORY_STYLE);
export const consequenceLook = (type: Styled) => typeLook(type, CONSEQUENCE_CATEGORY_STYLE);
