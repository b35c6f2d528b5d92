export {
  HallPassErrorLabel,
  HallPassErrorType,
  hallPassErrorLabel,
} from './hall-pass-error-type.ts';
export { TYPE_ICON_OPTIONS } from './type-icon-options.ts';
