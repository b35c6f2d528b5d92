export {
  StudentIdImagePath,
  StudentIdPresetSize,
  TempImageDirectory,
} from './student-id-image-path.ts';
