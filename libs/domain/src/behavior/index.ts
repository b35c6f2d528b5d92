export { BEHAVIOR_CATEGORY_INFO, BehaviorCategory } from './behavior-category.ts';
export { PARENT_NOTICE_DEFAULT_BODY, ParentNoticeTemplate } from './parent-notice.ts';
