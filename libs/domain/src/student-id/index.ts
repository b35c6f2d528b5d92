export {
  StudentIdImagePath,
  StudentIdPresetSize,
  TempImageDirectory,
} from './student-id-image-path.ts';
export { MAX_BULK_PHOTO_BYTES, StudentIdRights } from './student-id-rights.ts';
export { CrisisResourcesRoute, ViewIdRoute, viewIdCommands } from './view-id-route.ts';
