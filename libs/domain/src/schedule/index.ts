export {
  type ScheduleItem,
  ScheduleItemType,
  flexPeriodToScheduleItem,
  flexRegistrationToScheduleItem,
} from './schedule-item.ts';
