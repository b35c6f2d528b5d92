export { CameraAuthorizationStatus, readCameraPermission } from './camera-permission.ts';
export {
  hasCameraActionSheet,
  isCameraDismissal,
  openCameraActionSheet,
} from './open-camera-action-sheet.ts';
